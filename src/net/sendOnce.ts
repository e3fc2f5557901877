import { encodeJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { parseServerTime } from '@/data/values'
import { apiErrors, ApiFailure, ApiRefusal } from './apiErrors'
import { fingerprint, forgetTries, noteTry, readUnanswered, type UnansweredTry } from './unanswered'

/** Something that must reach the server once, however often it is tried. */
export interface Shipment<T> {
  /** What it is for: "post", `comment on ${id}`. Another try for the same thing may be another version of it. */
  thing: string
  /** All that is sent, as the server's record will say it. */
  content: unknown
  send: () => Promise<T>
  /** What the server has of the user's that could be it. Missing where nobody can look. */
  look?: () => Promise<Arrived<T>[]>
  /** There is one such thing, like the result of an order: what stands there is it, or another version of it. */
  isSingle?: boolean
  /**
   * An earlier try for the same thing has arrived with another content, or may have, where nobody can look: then
   * `earlier` is null. Gives what has come of the matter. Without it the new version is sent beside the earlier one.
   */
  settle?: (earlier: T | null, send: SendSettled<T>) => Promise<T>
}

/** Sends the new version beside the earlier one, or, with another request, in its place. */
type SendSettled<T> = (change?: () => Promise<T>) => Promise<T>

export interface Arrived<T> {
  content: unknown
  /** As the server writes it; missing where the record says by itself that it is the one. */
  createTime?: unknown
  /** What `send` would have given. */
  answer: T
}

const underway = new Map<string, Promise<unknown>>()

/**
 * Sends something, unless an earlier try whose answer was lost has arrived. Every try is remembered until its answer
 * comes, for its user, also when the page or the app has gone. Whoever has signed out meanwhile goes on with nothing.
 */
export async function sendOnce<T>(shipment: Shipment<T>): Promise<T> {
  const user = getStoredUserId()
  const key = encodeJson([user, shipment.thing, shipment.content])
  const sending = (underway.get(key) as Promise<T>) ?? sendUnlessThere(shipment, user)
  underway.set(key, sending)
  const answer = await sending.finally(() => underway.delete(key))
  if (getStoredUserId() !== user) throw new ApiFailure(apiErrors.cancelled)
  return answer
}

async function sendUnlessThere<T>({ settle, look, isSingle, ...shipment }: Shipment<T>, user: string) {
  const thing = await fingerprint([user, shipment.thing])
  const content = await fingerprint(shipment.content)
  const earlier = readUnanswered().filter((known) => known.thing === thing)
  const isKnown = earlier.some((known) => known.content === content)

  async function send(request = shipment.send) {
    noteTry(thing, content)
    try {
      return await request()
    } catch (error) {
      // A refusal can mean that the first try is there already.
      if (!isKnown && !mayHaveArrived(error)) forgetTries(thing, content)
      throw error
    }
  }

  async function decide() {
    if (!earlier.length) return send()
    const found = look ? await withFingerprints(await look()) : []
    const arrived = isSingle ? found : found.filter((one) => wasTried(one, earlier))
    const same = arrived.find((one) => one.content === content)
    if (same) return same.answer
    const mayBeThere = arrived.length > 0 || !look
    if (!settle || !mayBeThere) return send()
    return settle(arrived[0]?.answer ?? null, (change) => {
      // What is to stay as it is, is no longer in doubt.
      if (!change) arrived.forEach((one) => forgetTries(thing, one.content))
      return send(change)
    })
  }

  const answer = await decide()
  forgetTries(thing)
  return answer
}

const withFingerprints = <T>(records: Arrived<T>[]) =>
  Promise.all(records.map(async (record) => ({ ...record, content: await fingerprint(record.content) })))

/** A changed one is as old as before. */
const wasTried = ({ content, createTime }: Arrived<unknown>, tries: UnansweredTry[]) =>
  tries.some((known) => known.content === content) && isSince(createTime, tries[0].since)

function isSince(createTime: unknown, since: number) {
  if (createTime == null) return true
  // The server writes whole seconds, or minutes.
  const unit = /\d \d\d:\d\d$/.test(String(createTime)) ? 60_000 : 1000
  return (parseServerTime(createTime)?.getTime() ?? 0) > since - unit
}

const mayHaveArrived = (error: unknown) =>
  !(error instanceof ApiRefusal) && (error as ApiFailure).code !== apiErrors.offline.code
