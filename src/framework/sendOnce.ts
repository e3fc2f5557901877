import { encodeJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { parseServerTime } from '@/data/values'
import { apiErrors, ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { hideLoading, showToast } from '@/net/overlay'
import { fingerprint, forgetTries, noteTry, readUnanswered, type UnansweredTry } from '@/net/unanswered'
import { pages } from './navigation/pageStack'
import ConfirmDialog from './overlays/ConfirmDialog.vue'

/** Something that must reach the server once, however often it is tried. */
export interface Shipment<T> {
  /** What it is for: "post", `comment on ${id}`. Another try for the same thing may be another version of it. */
  thing: string
  /** All that is sent, as the server's record will say it. */
  content: unknown
  send: () => Promise<T>
  /** What the server has that could be it, the newest first. */
  look: () => Promise<Arrived<T>[]>
  /** The answer that sends it beside what is there: "另外发布". Missing where there can be only one. */
  again?: string
  /** Puts it in the place of what is there. */
  change?: (earlier: T) => Promise<T>
  /** What is there stays, and the page may not show it yet. */
  onKept?: (earlier: T) => unknown
}

export interface Arrived<T> {
  /** Missing where the server doesn't say enough to know it again. */
  content?: unknown
  /** As the server writes it; missing where the record says by itself that it is the one. */
  createTime?: unknown
  /** What `send` would have given. Missing where the user can't change it. */
  answer?: T
  /** Tells the person what is there: "“周六足球”（¥10）刚才已经发布". Without it another version is left alone. */
  says?: string
}

/** What `send` would have given for what says the very same. */
export const findSame = <T>(records: Arrived<T>[], content: unknown) =>
  records.find((record) => JSON.stringify(record.content) === JSON.stringify(content))?.answer

const underway = new Map<string, Promise<unknown>>()
/** The tries that still wait for their answer: nothing is in doubt about them yet. */
const waiting = new Set<string>()

/**
 * Sends something, unless an earlier try whose answer was lost has arrived. Where another one has, or may have, the
 * person decides. Every try is remembered until its answer comes, for its user, also when the page or the app has gone.
 * Whoever has signed out meanwhile goes on with nothing.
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

async function sendUnlessThere<T>(shipment: Shipment<T>, user: string) {
  const thing = await fingerprint([user, shipment.thing])
  const content = await fingerprint(shipment.content)
  const earlier = readUnanswered().filter(
    (known) => known.thing === thing && !waiting.has(thing + known.content),
  )
  const isKnown = earlier.some((known) => known.content === content)
  let { send } = shipment

  if (earlier.length) {
    const there = await findEarlier(shipment, earlier)
    const same = there.find((one) => one.content === content)
    if (same) {
      forgetTries(thing, [content])
      return same.answer as T
    }
    const other = there.find(({ says }) => says)
    if (other && (await asksForChange(other, shipment))) send = () => shipment.change!(other.answer as T)
    else if (other) {
      // Nobody needs to be asked about it again.
      forgetTries(thing, [other.content ?? ''])
      shipment.onKept?.(other.answer as T)
    }
  }

  noteTry(thing, content)
  waiting.add(thing + content)
  try {
    const answer = await send()
    forgetTries(thing, [content, ...earlier.map(({ content }) => content)])
    return answer
  } catch (error) {
    // A refusal can mean that the first try is there already.
    if (!isKnown && !mayHaveArrived(error)) forgetTries(thing, [content])
    throw error
  } finally {
    waiting.delete(thing + content)
  }
}

/** What of the server's records can be one of the tries. */
async function findEarlier<T>({ look, again }: Shipment<T>, earlier: UnansweredTry[]) {
  const tried = earlier.map(({ content }) => content)
  const records = (await look()).filter(({ createTime }) => isSince(createTime, earlier[0].since))
  const marked = await Promise.all(
    records.map(async (record) => ({
      ...record,
      content: record.content === undefined ? null : await fingerprint(record.content),
    })),
  )
  return marked.filter(({ content }) => !again || content === null || tried.includes(content))
}

/**
 * Whether the person wants what is there changed; otherwise another one is to be sent. The bold answer changes nothing
 * that is there, and whoever wants neither sends nothing.
 */
async function asksForChange<T>({ says = '', answer }: Arrived<T>, { again, change }: Shipment<T>) {
  const canChange = !!change && answer !== undefined
  if (!canChange && !again) {
    showToast(says)
    throw new ApiRefusal({ code: apiErrors.cancelled.code, message: says })
  }
  // The sign that something is being sent would lie over the question.
  hideLoading()
  const [cancelText, confirmText] = canChange ? ['修改原来的', again ?? '不用了'] : [again, '不用了']
  const isBold = await pages.show(ConfirmDialog, { title: says, cancelText, confirmText }).result
  if (isBold === undefined || (isBold && confirmText !== again)) throw new ApiFailure(apiErrors.cancelled)
  return !isBold && canChange
}

function isSince(createTime: unknown, since: number) {
  if (createTime == null) return true
  // The server writes whole seconds, or minutes.
  const unit = /\d \d\d:\d\d$/.test(String(createTime)) ? 60_000 : 1000
  return (parseServerTime(createTime)?.getTime() ?? 0) > since - unit
}

const mayHaveArrived = (error: unknown) =>
  !(error instanceof ApiRefusal) && (error as ApiFailure).code !== apiErrors.offline.code
