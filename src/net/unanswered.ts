import { encodeJson } from '@/data/decodeJson'
import { dayMemory } from './dayMemory'
import { serverNow } from './serverClock'

/** What was sent, and has got no answer yet or never will. The server may have it. */
export interface UnansweredTry {
  /** What it was for, and whose it was, without saying so: nobody should find either on the phone. */
  thing: string
  content: string
  /** When it was first sent, by the server's clock. */
  since: number
}

const memory = dayMemory<UnansweredTry>('unanswered')
export const readUnanswered = memory.read

export function noteTry(thing: string, content: string) {
  const tries = readUnanswered()
  if (!tries.some((known) => known.thing === thing && known.content === content))
    memory.write([...tries, { thing, content, since: serverNow() }])
}

export const forgetTries = (thing: string, contents: string[]) =>
  memory.write(readUnanswered().filter((known) => known.thing !== thing || !contents.includes(known.content)))

export async function fingerprint(value: unknown) {
  const bytes = new TextEncoder().encode(encodeJson(value))
  const digest = await crypto.subtle.digest('SHA-256', bytes)
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
}
