import { isJsonMap, type JsonMap } from '@/data/json'
import { bridgeHandlers } from './bridgeHandlers'
import { isTrustedOrigin } from './isTrustedOrigin'

/** Name of the global object that `bridge.js` sends its messages to. */
export const bridgeChannel = 'appBridge'

/** Returns a script that passes the response to the page, or null for an invalid request. */
export async function handlePageMessage(text: string, origin: string): Promise<string | null> {
  const request = decodeMessage(text)
  if (request?.type !== 'request') return null
  try {
    return scriptFor(origin, { ...request, ...(await run(request, origin)) })
  } catch {
    return null
  }
}

async function run({ handlerName: name, data }: JsonMap, origin: string) {
  if (name !== undefined && typeof name !== 'string') throw new TypeError('the handler’s name is no text')
  const handler = Object.hasOwn(bridgeHandlers, name ?? '') ? bridgeHandlers[name!] : null
  const isOurs = isTrustedOrigin(origin)
  if (!handler || (handler.isPrivate && !isOurs)) return { type: 'error' }
  return { type: 'response', data: (await handler.run(data, isOurs)) ?? null }
}

function decodeMessage(text: string): JsonMap | null {
  try {
    const message: unknown = JSON.parse(decodeURIComponent(text))
    return isJsonMap(message) ? message : null
  } catch {
    return null
  }
}

/** Checks the origin, because the sender can be a frame of another page, or already be replaced by one. */
const scriptFor = (origin: string, message: JsonMap) =>
  `if (location.origin === ${JSON.stringify(origin)}) ` +
  `WebViewJavascriptBridge.nativeCall("${encodeURI(JSON.stringify(message))}")`
