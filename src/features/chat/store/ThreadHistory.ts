import { shallowReactive } from 'vue'
import { chat, isConnected } from '@/platform/chat'
import { isOffline, type ChatHistory, type ChatMessage } from '@/platform/chatRecords'
import { files } from '@/platform/files'
import { autoLoginChat } from '../chatSession'
import {
  emptyState,
  hasWaitingBefore,
  messagesOf,
  overlaps,
  truncated,
  withMessage,
  withNewest,
  withOlder,
  type ThreadState,
} from './threadState'

/**
 * Messages that `load` requests at most, and that are kept while no page shows the conversation. After a longer gap, the
 * older ones are dropped.
 */
const maxReloaded = 300
const olderAtOnce = 40
/** Messages to begin with when a page opens. The service's first response has as many. */
const shownAtFirst = 15
/** In milliseconds. The delay doubles with each retry. */
const [firstRetryDelay, maxRetryDelay] = [3000, 60_000]

const hasPending = ({ unsent }: ThreadState) => unsent.some(({ status }) => status !== 'failed')

export abstract class ThreadHistory {
  /** Oldest first, including unsent ones. */
  messages: ChatMessage[] = []
  isLoaded = false

  protected state = emptyState
  protected isForgotten = false
  private viewers = 0
  /** Id of the last read message, until the service has confirmed it. */
  private readTo?: string
  private loading?: Promise<void>
  private loadingOlder?: Promise<void>
  /** Set while the next attempt to load is awaited. */
  protected retry?: ReturnType<typeof setTimeout>
  private retryDelay = firstRetryDelay

  constructor(readonly id: string) {
    return shallowReactive(this) as this
  }

  /** Resolves once the unsent messages of the last run are restored. */
  protected abstract readonly restored: Promise<void>

  protected abstract sendWaiting(): void

  protected update(state: ThreadState) {
    const before = this.messages
    const isKept = this.viewers || hasPending(state) || before.length < maxReloaded
    this.state = isKept ? state : truncated(state, maxReloaded)
    this.messages = messagesOf(this.state)
    const contents = new Set(this.messages.map(({ content }) => content))
    for (const { content } of before)
      // Releases local files of media that the user has sent.
      if ('address' in content && !contents.has(content)) files.remove(content.address)
  }

  get hasOlder() {
    return !!this.state.history.before
  }

  /** A guess until the history is loaded. */
  get mayHaveOlder() {
    const isKnown = this.isLoaded || this.state.history.messages.length
    return isKnown ? this.hasOlder : this.messages.length >= shownAtFirst
  }

  /** Pages of the conversation call this, and `leave` when they close. */
  enter() {
    // Without a connection, the page shows all known messages.
    if (isConnected && !this.viewers && !hasPending(this.state))
      this.update(truncated(this.state, shownAtFirst))
    this.viewers++
  }

  leave() {
    this.viewers--
    if (!this.viewers) this.isLoaded = false
  }

  async onConnected() {
    this.retryDelay = firstRetryDelay
    await this.loadIfNeeded()
  }

  private async loadIfNeeded() {
    await this.restored
    if (this.viewers || this.readTo || hasPending(this.state)) await this.load()
  }

  /** Loads missed messages and sends waiting ones. If it is called again meanwhile, both calls settle together. */
  load(): Promise<void> {
    clearTimeout(this.retry)
    this.retry = undefined
    const isLast = () => loading === this.loading
    const loading: Promise<void> = this.catchUp(isLast)
      .catch((error) => {
        if (!isLast()) return
        this.scheduleRetry()
        throw error
      })
      .then(() => (isLast() ? undefined : this.loading))
    return (this.loading = loading)
  }

  /** After the new messages, loads the known ones again: they may have been read or recalled meanwhile. */
  private async catchUp(isLast: () => boolean) {
    await Promise.all([autoLoginChat(), this.restored])
    let isFirstUpdate = true
    for await (const newest of this.historyBefore(null)) {
      if (!isLast()) return
      const isEnd = !newest.before || newest.messages.length >= maxReloaded
      if (!isEnd && !overlaps(this.state, newest)) continue
      const state = withNewest(this.state, newest)
      this.update(state)
      if (!isEnd && hasWaitingBefore(state, newest)) continue
      if (isFirstUpdate) this.sendPending()
      isFirstUpdate = false
      if (isEnd || state.history.messages.length === newest.messages.length) return
    }
  }

  private sendPending() {
    this.isLoaded = true
    if (!hasPending(this.state)) this.retryDelay = firstRetryDelay
    this.sendWaiting()
    // Marking the conversation as read would include messages that the user hasn't seen.
    if (this.readTo && this.readTo === this.lastOfOthers) void this.markRead()
    else this.readTo = undefined
  }

  protected scheduleRetry() {
    clearTimeout(this.retry)
    if (this.isForgotten) return
    this.retry = setTimeout(() => void this.loadIfNeeded().catch(() => {}), this.retryDelay)
    this.retryDelay = Math.min(2 * this.retryDelay, maxRetryDelay)
  }

  loadOlder() {
    return (this.loadingOlder ??= this.fetchOlder().finally(() => (this.loadingOlder = undefined)))
  }

  /** Waits for `load` and gives way to it, because it can replace the history. */
  private async fetchOlder() {
    const { loading } = this
    await loading?.catch(() => {})
    if (!this.hasOlder) return
    const known = new Set(this.messages.map(({ id }) => id))
    for await (const older of this.historyBefore(this.state.history.before)) {
      if (loading !== this.loading) return
      const added = older.messages.filter(({ id }) => !known.has(id))
      if (older.before && added.length < olderAtOnce) continue
      return this.update(withOlder(this.state, older))
    }
  }

  /** Requests page after page. Each result includes the previous ones. */
  private async *historyBefore(before: string | null) {
    let found: ChatHistory = { messages: [], before }
    do {
      const { code, desc, data } = await chat.getHistory(this.id, found.before ?? undefined)
      if (code !== 0 || !data || this.isForgotten) throw new Error(desc)
      found = { before: data.before, messages: [...data.messages, ...found.messages] }
      yield found
    } while (found.before)
  }

  receive(messages: ChatMessage[]) {
    this.update(messages.reduce(withMessage, this.state))
  }

  receiveChanges(messages: ChatMessage[]) {
    const known = new Set(this.messages.map(({ id }) => id))
    this.receive(messages.filter(({ id }) => known.has(id)))
    // The event may lack older messages that were read too.
    const last = this.messages.findLastIndex(({ isRead }) => isRead)
    const earlier = this.messages.filter(
      ({ isSelf, isRead, status }, index) => index < last && isSelf && !isRead && status === 'sent',
    )
    this.receive(earlier.map((message) => ({ ...message, isRead: true })))
  }

  private get lastOfOthers() {
    return this.messages.findLast(({ isSelf }) => !isSelf)?.id
  }

  async markRead() {
    this.readTo = this.lastOfOthers
    const { code } = await chat.markRead(this.id)
    if (isOffline(code)) this.scheduleRetry()
    else this.readTo = undefined
  }

  forget() {
    this.isForgotten = true
    clearTimeout(this.retry)
    this.update(emptyState)
  }
}
