import { isJsonMap, type JsonMap } from '@/data/json'
import { bridgeHandlers } from './bridgeHandlers'
import { isTrustedOrigin } from './isTrustedOrigin'

/** The name under which the bridge script, which runs in the pages, finds the way to the app. */
export const bridgeChannel = 'appBridge'

/**
 * What the app answers to a text that a web page has sent, as a script for that page; null when it is no request or
 * gets no answer. The page may be any in the world: what is the user's is only for our own.
 */
export async function answerWebPage(text: string, origin: string): Promise<string | null> {
  const request = decodeMessage(text)
  if (request?.type !== 'request') return null
  try {
    return scriptFor(origin, { ...request, ...(await answer(request, origin)) })
  } catch {
    return null
  }
}

async function answer({ handlerName: name, data }: JsonMap, origin: string) {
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

/** Another page may have taken the place of the one that asked, or may stand around it. */
const scriptFor = (origin: string, message: JsonMap) =>
  `if (location.origin === ${JSON.stringify(origin)}) ` +
  `WebViewJavascriptBridge.nativeCall("${encodeURI(JSON.stringify(message))}")`
