import { crash } from '@/platform/crash'
import { globalSettings } from './globalSettings'

const tag = 'CCL'
const pieceLength = 128
const ruler = (mark: string) => ` ${'— '.repeat(16)}${mark}${' —'.repeat(16)}`

/** For the developers: silent in production. */
export const logError = (text: string) => {
  if (!globalSettings.isProduction) printLog(tag, ' e ', text)
}

export const verboseLog = { on: true }

/** Like `logError`, and silent while the verbose log is switched off. */
export const logVerbose = (text: string) => {
  if (!globalSettings.isProduction && verboseLog.on) printLog(tag, ' v ', text)
}

/** Cuts a long text into pieces between two rulers, because consoles cut long lines off. */
export function printLog(tag: string, level: string, text: string) {
  if (text.length <= pieceLength) return console.log(`${tag}${level} ${text}`)
  console.log(`${tag}${level}${ruler('st')}`)
  for (let start = 0; start < text.length; start += pieceLength) {
    console.log(`${tag}${level}| ${text.slice(start, start + pieceLength)}`)
  }
  console.log(`${tag}${level}${ruler('ed')}`)
}

export const setCrashReportUser = (id: string, nickName: string) => crash.setUser(id, nickName)
