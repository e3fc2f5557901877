import { globalSettings } from './globalSettings'

const tag = 'CCL'
const pieceLength = 128
const ruler = (mark: string) => ` ${'— '.repeat(16)}${mark}${' —'.repeat(16)}`

const logAt = (level: string) => (text: string) => {
  if (!globalSettings.isProduction) printLog(tag, level, text)
}
export const logError = logAt(' e ')
export const logVerbose = logAt(' v ')

const waiting: string[] = []

/**
 * Also logs in production. Waits until the app is idle, because the first line makes the browser parse the
 * whole script again to find its source position.
 */
export function debugPrint(line: string) {
  if (waiting.push(line) > 1) return
  const whenIdle = globalThis.requestIdleCallback ?? setTimeout
  whenIdle(() => waiting.splice(0).forEach((line) => console.log(line)))
}

/** Splits a long text, because consoles truncate long lines. */
export function printLog(tag: string, level: string, text: string) {
  if (text.length <= pieceLength) return debugPrint(`${tag}${level} ${text}`)
  debugPrint(`${tag}${level}${ruler('st')}`)
  for (let start = 0; start < text.length; start += pieceLength) {
    debugPrint(`${tag}${level}| ${text.slice(start, start + pieceLength)}`)
  }
  debugPrint(`${tag}${level}${ruler('ed')}`)
}
