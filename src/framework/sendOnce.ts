import { getStoredUserId } from '@/data/storedKeys'
import { parseServerTime } from '@/data/values'
import { apiErrors, ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { hideLoading } from './overlays/loading'
import { showToast } from './overlays/toasts'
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
  /** There can be only one, whoever has sent it. */
  isSingle?: boolean
  /** The answer that sends it all the same, where "仍要继续" says too little. */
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

/** By the marks of thing and content. */
const underway = new Map<string, Promise<unknown>>()

/**
 * Sends something, unless an earlier try whose answer was lost has arrived. Where another one has, or may have, the
 * person decides. Every try is remembered until its answer comes, for its user, also when the page or the app has gone.
 * Whoever has signed out meanwhile goes on with nothing.
 */
export async function sendOnce<T>(shipment: Shipment<T>): Promise<T> {
  const user = getStoredUserId()
  const [thing, content] = await marksOf(shipment)
  const key = thing + content
  const sending = (underway.get(key) as Promise<T>) ?? sendUnlessThere(shipment, thing, content)
  underway.set(key, sending)
  const answer = await sending.finally(() => underway.delete(key))
  if (getStoredUserId() !== user) throw new ApiFailure(apiErrors.cancelled)
  return answer
}

type Looking<T> = Pick<Shipment<T>, 'thing' | 'content' | 'look' | 'isSingle'>
const marksOf = ({ thing, content }: Looking<unknown>) =>
  Promise.all([[getStoredUserId(), thing], content].map(fingerprint))

/** Gives what `send` would have, if just this has arrived although its answer was lost. */
export async function findLost<T>(shipment: Looking<T>) {
  const [thing, content] = await marksOf(shipment)
  const tries = readUnanswered().filter((one) => one.thing === thing && one.content === content)
  const [there] = await findEarlier(shipment, tries)
  return there?.answer
}

async function sendUnlessThere<T>(shipment: Shipment<T>, thing: string, content: string) {
  // Nothing is in doubt about what still waits for its answer.
  const earlier = readUnanswered().filter((one) => one.thing === thing && !underway.has(thing + one.content))
  const there = await findEarlier(shipment, earlier)
  const same = there.find((one) => one.content === content)
  if (same) {
    forgetTries(thing, [content])
    return same.answer as T
  }

  let { send } = shipment
  const other = there.find(({ says }) => says)
  if (other && (await asksForChange(other, shipment))) send = () => shipment.change!(other.answer as T)
  else if (other) {
    // Nobody needs to be asked about it again.
    forgetTries(thing, [other.content])
    shipment.onKept?.(other.answer as T)
  }

  noteTry(thing, content)
  try {
    const answer = await send()
    // Of what else is there nobody has heard yet.
    const unheard = there.filter((one) => one !== other).map(({ content }) => content)
    const tried = earlier.map(({ content }) => content).filter((one) => !unheard.includes(one))
    forgetTries(thing, [content, ...tried])
    return answer
  } catch (error) {
    // After a try without an answer, a refusal can mean that it has arrived.
    if (!earlier.length && !mayHaveArrived(error)) forgetTries(thing, [content])
    throw error
  }
}

/** What of the server's records can be one of the tries. */
async function findEarlier<T>({ look, isSingle }: Looking<T>, earlier: UnansweredTry[]) {
  if (!earlier.length) return []
  const records = (await look()).filter(({ createTime }) => isSince(createTime, earlier[0].since))
  const marked = records.map(async ({ content, ...record }) => ({
    ...record,
    content: content === undefined ? '' : await fingerprint(content),
  }))
  const tried = ['', ...earlier.map(({ content }) => content)]
  return (await Promise.all(marked)).filter(({ content }) => isSingle || tried.includes(content))
}

/**
 * Whether the person wants what is there changed; otherwise another one is to be sent. The bold answer changes nothing
 * that is there, and whoever wants neither sends nothing.
 */
async function asksForChange<T>({ says = '', answer }: Arrived<T>, { isSingle, again, change }: Shipment<T>) {
  const canChange = !!change && answer !== undefined
  if (isSingle && !canChange) {
    showToast(says)
    throw new ApiRefusal({ code: apiErrors.cancelled.code, message: says })
  }
  // The sign that something is being sent would lie over the question.
  hideLoading()
  const cancelText = canChange ? '修改原来的' : (again ?? '仍要继续')
  const confirmText = canChange && !isSingle ? '另外添加' : '不用了'
  const isBold = await pages.show(ConfirmDialog, { title: says, cancelText, confirmText }).result
  if (isBold === undefined || (isBold && confirmText === '不用了')) throw new ApiFailure(apiErrors.cancelled)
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
