import { KeyValueStore } from '@/data/keyValueStore'
import { serverNow } from './serverClock'

/** What was sent, and has got no answer yet or never will. The server may have it. */
export interface UnansweredTry {
  /** What it was for, and whose it was, without saying so: nobody should find either on the phone. */
  thing: string
  content: string
  /** When it was first sent, by the server's clock. */
  since: number
}

const storageKey = 'unanswered'
const longestDoubt = 24 * 60 * 60 * 1000

export const readUnanswered = () =>
  ((KeyValueStore.getJson(storageKey) ?? []) as UnansweredTry[]).filter(
    ({ since }) => since > serverNow() - longestDoubt,
  )

const keep = (tries: UnansweredTry[]) => void KeyValueStore.setJson(storageKey, tries)

export function noteTry(thing: string, content: string) {
  const tries = readUnanswered()
  if (!tries.some((known) => known.thing === thing && known.content === content))
    keep([...tries, { thing, content, since: serverNow() }])
}

/** Of one content, or of all that was tried for the thing. */
export const forgetTries = (thing: string, content?: string) =>
  keep(readUnanswered().filter((known) => known.thing !== thing || (content && known.content !== content)))

export async function fingerprint(value: unknown) {
  const bytes = new TextEncoder().encode(JSON.stringify(value))
  const digest = await crypto.subtle.digest('SHA-256', bytes)
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
}
