import { registerPlugin } from '@capacitor/core'
import { onPhone } from './phone'

interface HttpRequest {
  method: string
  address: string
  headers: Record<string, string>
  body?: string
  /** In milliseconds. */
  timeouts: { connect: number; receive: number; send: number }
}

interface HttpResponse {
  status: number
  statusText: string
  headers: Record<string, string>
  /** The raw body. Capacitor's JSON decoding would lose digits of long numbers. */
  text: string
}

interface NativeHttp {
  /** Rejects with the code "ERR_NETWORK", "CONNECT_TIMEOUT", "SEND_TIMEOUT" or "ETIMEDOUT". */
  request(request: HttpRequest & { id: number }): Promise<HttpResponse>
  cancel(request: { id: number }): Promise<void>
}

const native = registerPlugin<NativeHttp>('Http')
let lastRequest = 0

/** Native requests and sockets need absolute URLs. */
export const absolute = (address: string) => new URL(address, location.href).href

/** Native requests, because CORS blocks those of the web view. Null in a browser. */
export const phoneHttp = onPhone ? { request } : null

async function request(request: HttpRequest, signal: AbortSignal) {
  signal.throwIfAborted()
  const id = ++lastRequest
  signal.addEventListener('abort', () => void native.cancel({ id }))
  return native.request({ ...request, id, address: absolute(request.address) })
}
