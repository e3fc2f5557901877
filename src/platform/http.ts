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

interface HttpAnswer {
  status: number
  statusText: string
  headers: Record<string, string>
  /** The body as it came: the phone must not decode it, or long numbers lose their last digits. */
  text: string
}

interface NativeHttp {
  /** Fails with the code "ERR_NETWORK", or where time runs out: "CONNECT_TIMEOUT", "SEND_TIMEOUT" or "ETIMEDOUT". */
  request(request: HttpRequest & { id: number }): Promise<HttpAnswer>
  cancel(request: { id: number }): Promise<void>
}

const native = registerPlugin<NativeHttp>('Http')
let lastRequest = 0

/** The address of a request or socket, as the phone's own side needs it. */
export const absolute = (address: string) => new URL(address, location.href).href

/** Requests of the phone itself, because a web view refuses answers from other origins. */
export const phoneHttp = onPhone ? { request } : null

/** Fails as the phone says, and ends with the signal. */
async function request(request: HttpRequest, signal: AbortSignal) {
  signal.throwIfAborted()
  const id = ++lastRequest
  signal.addEventListener('abort', () => void native.cancel({ id }))
  return native.request({ ...request, id, address: absolute(request.address) })
}
