import { encodeJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { parseServerTime } from '@/data/values'
import { ApiFailure, apiErrors, ApiRefusal, isUnreachable, mayHaveArrived } from '@/net/apiErrors'
import { showErrorToast } from './overlays/toasts'
import { showLoading } from './overlays/loading'
import { overlay } from './overlays/overlay'
import { quietly, withRequestDefaults } from '@/net/requestDefaults'
import { serverNow } from '@/net/serverClock'
import type { Ask } from './controllers/BaseController'
import { pages } from './navigation/pageStack'
import { showConfirmDialog } from './overlays/showConfirmDialog'

/**
 * Looks for what was sent among the user's records on the server. `isNew` tells whether a record's time lies after the
 * first try. Requests after the first `await` go through `ask`, so that their failures don't show either.
 */
type Find<T> = (isNew: (createTime: unknown) => boolean, ask: Ask) => Promise<T | null | undefined>

/** Something that is sent, and how it is found. */
export interface Findable<T> {
  what: unknown
  find: Find<T>
}

interface Sending<T> {
  send: () => Promise<T>
  /** Missing where users can't look: `doubt` tells them that it may have arrived. */
  find?: Find<T>
  /** What to ask before the same is sent again, where it can't be taken back. */
  question?: string
  doubt?: string
}

/** When each request that is still without a response was first sent, by the server's clock. */
const unanswered = new Map<string, number>()
const inFlight = new Map<string, Promise<unknown>>()

/**
 * Sends something that must not reach the server twice. When no response comes, it looks at once whether the server has
 * it, and so does the next try with the same `what` (the thing and its content). Calls with the same `what` share a
 * request. Fails when the user has changed meanwhile.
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

/** Looks for something only if `sendUnlessThere` has sent it without a response. Fails when the user has changed. */
export async function findUnanswered<T>({ what, find }: Findable<T>) {
  const user = getStoredUserId()
  const since = unanswered.get(encodeJson([user, what]))
  const found = since ? await findSince(since, find).catch(() => null) : null
  assertUser(user)
  return found
}

const findSince = <T>(since: number, find: Find<T>) =>
  quietly(() => find((createTime) => isSince(createTime, since), quietly))

async function sendOrFind<T>(key: string, { send, find, question }: Sending<T>) {
  const user = getStoredUserId()
  const page = pages.current
  const earlier = unanswered.get(key)
  const since = earlier ?? serverNow()

  async function look() {
    if (!find) return null
    // The page's own indicator stays.
    const isBare = pages.current === page && overlay.shown?.kind !== 'loading'
    const endLoading = isBare ? showLoading(null) : undefined
    return findSince(since, find).finally(endLoading)
  }
  function settle(response: T) {
    unanswered.delete(key)
    return response
  }

  if (earlier) {
    const found = await look().catch(nullUnlessUnreachable)
    if (found) return settle(found)
    assertUser(user)
    if (question && !(await showConfirmDialog(question, { confirmText: '仍要继续' }))) throw cancelled()
  }
  unanswered.set(key, since)
  try {
    return settle(await withRequestDefaults({ silentWithoutResponse: true }, send))
  } catch (error) {
    const found = mayHaveArrived(error) && (await look().catch(() => null))
    if (found) return settle(found)
    // After a try without a response, a refusal may mean that it has arrived.
    if (!earlier && !mayHaveArrived(error)) unanswered.delete(key)
    throw error
  }
}

/** Refusals were shown by the request itself. */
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

/** A server that can't tell keeps nobody from sending. */
function nullUnlessUnreachable(error: unknown) {
  if (isUnreachable(error)) throw error
  return null
}

function isSince(createTime: unknown, since: number) {
  // The server writes whole seconds, or minutes.
  const unit = /\d \d\d:\d\d$/.test(String(createTime)) ? 60_000 : 1000
  return (parseServerTime(createTime)?.getTime() ?? 0) > since - unit
}
