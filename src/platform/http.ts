import { onPhone, phoneService } from './phone'

export interface HttpRequest {
  method: string
  address: string
  headers: Record<string, string>
  body?: string
  /** In milliseconds. */
  timeouts: { connect: number; receive: number; send: number }
}

export interface HttpAnswer {
  status: number
  statusText: string
  headers: Record<string, string>
  /** The body as it came: the phone must not decode it, or long numbers lose their last digits. */
  text: string
}

interface Http {
  /** Fails with the code "ETIMEDOUT" or "ERR_NETWORK". */
  request(request: HttpRequest): Promise<HttpAnswer>
}

/** Requests of the phone itself, because a web view refuses answers from other origins. */
export const phoneHttp = onPhone ? phoneService<Http>('Http') : null
