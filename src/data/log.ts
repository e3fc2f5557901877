import { globalSettings } from './globalSettings'

const tag = 'CCL'
const pieceLength = 128
const ruler = (mark: string) => ` ${'— '.repeat(16)}${mark}${' —'.repeat(16)}`

/** For the developers: silent in production. */
const logAt = (level: string) => (text: string) => {
  if (!globalSettings.isProduction) printLog(tag, level, text)
}
export const logError = logAt(' e ')
export const logVerbose = logAt(' v ')

const waiting: string[] = []

/**
 * A line in every environment. Lines are written when the app has nothing better to do, because the browser
 * reads the whole script again to find out where the first one comes from.
 */
export function debugPrint(line: string) {
  if (waiting.push(line) > 1) return
  const whenIdle = globalThis.requestIdleCallback ?? setTimeout
  whenIdle(() => waiting.splice(0).forEach((line) => console.log(line)))
}

/** Cuts a long text into pieces between two rulers, because consoles cut long lines off. */
export function printLog(tag: string, level: string, text: string) {
  if (text.length <= pieceLength) return debugPrint(`${tag}${level} ${text}`)
  debugPrint(`${tag}${level}${ruler('st')}`)
  for (let start = 0; start < text.length; start += pieceLength) {
    debugPrint(`${tag}${level}| ${text.slice(start, start + pieceLength)}`)
  }
  debugPrint(`${tag}${level}${ruler('ed')}`)
}
