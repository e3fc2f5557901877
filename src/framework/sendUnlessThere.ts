import { encodeJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { parseServerTime } from '@/data/dates'
import { ApiFailure, apiErrors, ApiRefusal, isUnreachable, mayHaveArrived } from '@/net/apiErrors'
import { showErrorToast } from './overlays/toasts'
import { showLoading } from './overlays/loading'
import { isLoading } from './overlays/overlay'
import { quietly, withRequestDefaults } from '@/net/requestDefaults'
import { serverNow } from '@/net/serverClock'
import type { Ask } from './controllers/BaseController'
import type { PageRoute } from './navigation/pageRoute'
import { pages } from './navigation/pageStack'
import ConfirmDialog from './overlays/ConfirmDialog.vue'
import { showConfirmDialog } from './overlays/showConfirmDialog'
import { wait } from './timing/wait'

/** `isNew` returns whether a record was created after the first try. Requests after an `await` need `ask`. */
type Find<T> = (isNew: (createTime: unknown) => boolean, ask: Ask) => Promise<T | null | undefined>

export interface Findable<T> {
  /** The first argument of `sendUnlessThere`. */
  what: unknown
  find: Find<T>
}

/** A dialog that says that an earlier request has arrived. */
interface Arrival {
  title: string
  /** The button that sends another one. */
  again: string
}

interface Sending<T> {
  send: () => Promise<T>
  /** Omit it if the record can't be looked up, and set `doubt` instead. */
  find?: Find<T>
  /** Asks the user before the same is sent again. For what can't be undone. */
  question?: string
  /** For what people also do twice on purpose. Shown if the next try finds the record of an earlier one. */
  arrived?: Arrival
  /** Looks without a loading indicator. */
  inBackground?: boolean
  /** Replaces the error message if the request may have arrived. */
  doubt?: string
}

/**
 * After a timeout, a server that answers may still be processing the request. It gets this time before the second look-up,
 * because users try again at once after a failure.
 */
const extraTime = 10_000

/** Server time of the first try of each request without a response. */
const unanswered = new Map<string, number>()
const inFlight = new Map<string, Promise<unknown>>()

/**
 * For requests that the server must not process twice. Without a response, looks for the record at once, and
 * again before the next try. `what` identifies the request.
 */
export async function sendUnlessThere<T>(what: unknown, sending: Sending<T>): Promise<T> {
  const user = getStoredUserId()
  const key = encodeJson([user, what])
  if (!inFlight.has(key)) {
    const request = sendOrFind(key, sending).catch((error) => reportFailure(error, sending.doubt))
    inFlight.set(
      key,
      request.finally(() => inFlight.delete(key)),
    )
  }
  const response = await (inFlight.get(key) as Promise<T>)
  assertUser(user)
  return response
}

/** Looks for a record that `sendUnlessThere` has sent without a response. */
export async function findUnanswered<T>({ what, find }: Findable<T>) {
  const user = getStoredUserId()
  const since = unanswered.get(encodeJson([user, what]))
  const found = since ? await findSince(since, find).catch(() => null) : null
  assertUser(user)
  return found
}

const findSince = <T>(since: number, find: Find<T>) =>
  quietly(() => find((createTime) => isSince(createTime, since), quietly))

async function sendOrFind<T>(key: string, sending: Sending<T>): Promise<T> {
  const { send, find, question, arrived, inBackground } = sending
  const user = getStoredUserId()
  const page = pages.current
  const earlier = unanswered.get(key)
  const since = earlier ?? serverNow()

  async function look(isServerSlow = false) {
    if (!find) return null
    // The sending page may have its own indicator, and may be covered by now.
    const needsIndicator = !inBackground && pages.current === page && !isLoading()
    const endLoading = needsIndicator ? showLoading(null) : undefined
    try {
      const found = await findSince(since, find)
      if (found || !isServerSlow) return found
      await wait(extraTime)
      return await findSince(since, find)
    } finally {
      endLoading?.()
    }
  }
  function settle(response: T) {
    unanswered.delete(key)
    return response
  }

  if (earlier) {
    let found = await look().catch(nullUnlessUnreachable)
    assertUser(user)
    if (!found && question) {
      if (!(await showConfirmDialog(question, { confirmText: '仍要继续' }))) throw cancelled()
      // The server may have stored it while the user was reading.
      found = await look().catch(nullUnlessUnreachable)
      assertUser(user)
    }
    const needsAnother = found && arrived && (await wantsAnother(arrived, page))
    assertUser(user)
    if (needsAnother) {
      unanswered.delete(key)
      return sendOrFind(key, sending)
    }
    if (found) return settle(found)
  }
  unanswered.set(key, since)
  try {
    return settle(await withRequestDefaults({ silentWithoutResponse: true }, send))
  } catch (error) {
    const found = mayHaveArrived(error) && (await look(isTimeout(error)).catch(() => null))
    if (found) return settle(found)
    assertUser(user)
    // After a try without a response, a refusal may mean that the first request has arrived.
    if (!earlier && !mayHaveArrived(error)) unanswered.delete(key)
    throw error
  }
}

/** The back key and taps outside mean no. Throws if the page closes, because the user may not have read the dialog. */
async function wantsAnother({ title, again }: Arrival, page?: PageRoute) {
  const buttons = { cancelText: again, confirmText: '知道了' }
  const answer = page?.isOpen && (await pages.show(ConfirmDialog, { title, ...buttons }).result)
  if (!page?.isOpen) throw cancelled()
  return answer === false
}

/** The request has already shown refusals. */
function reportFailure(error: unknown, doubt?: string): never {
  const isShown = error instanceof ApiRefusal || (error as ApiFailure).code === apiErrors.cancelled.code
  if (error instanceof ApiFailure && !isShown)
    showErrorToast((mayHaveArrived(error) && doubt) || error.reason)
  throw error
}

const cancelled = () => new ApiFailure(apiErrors.cancelled)

function assertUser(user: string) {
  if (getStoredUserId() !== user) throw cancelled()
}

const isTimeout = (error: unknown) => (error as ApiFailure).code === apiErrors.receiveTimeout.code

/** Allows the next try if the look-up has failed, unless the server is unreachable. */
function nullUnlessUnreachable(error: unknown) {
  if (isUnreachable(error)) throw error
  return null
}

function isSince(createTime: unknown, since: number) {
  // The server's times are truncated to seconds or minutes.
  const unit = /\d \d\d:\d\d$/.test(String(createTime)) ? 60_000 : 1000
  return (parseServerTime(createTime)?.getTime() ?? 0) > since - unit
}
