import { shallowReactive } from 'vue'
import { chat } from '@/platform/chat'
import { isOffline, type ChatHistory, type ChatMessage } from '@/platform/chatRecords'
import { files } from '@/platform/files'
import { autoLoginChat } from '../chatSession'
import {
  messagesOf,
  nothing,
  reaches,
  withNewest,
  withOlder,
  withoutPast,
  withTold,
  type Known,
} from './known'

/** After a break so many messages are asked for again at the most; a longer one opens the conversation anew. */
const longestWay = 300
/** So many older messages come together. */
const atOnce = 40
/** So many stay when nobody looks at the conversation any more: what the service gives at first. */
const kept = 15
/** After a lost answer it is tried again: at first after so many milliseconds, then ever more seldom. */
const [firstPause, longestPause] = [3000, 60_000]

const isOnItsWay = ({ unsent }: Known) => unsent.some(({ status }) => status !== 'failed')

/** What is said in one conversation, as far as the phone knows it. */
export abstract class ThreadHistory {
  /** The oldest first, with those that are being sent or couldn't be. */
  messages: ChatMessage[] = []
  isLoaded = false

  protected known = nothing
  protected isForgotten = false
  private viewers = 0
  /** The user has read up to this message, which the service hasn't confirmed yet. */
  private readTo?: string
  private loading?: Promise<void>
  private loadingOlder?: Promise<void>
  private retry?: ReturnType<typeof setTimeout>
  private pause = firstPause

  constructor(readonly id: string) {
    return shallowReactive(this) as this
  }

  /** Settles once the unsent messages of an earlier run are known. */
  protected abstract readonly restored: Promise<void>

  protected abstract sendWaiting(): void

  protected know(known: Known) {
    const before = this.messages
    this.known = this.viewers || isOnItsWay(known) ? known : withoutPast(known, kept)
    this.messages = messagesOf(this.known)
    const contents = new Set(this.messages.map(({ content }) => content))
    for (const { content } of before)
      // What the user has sent is still shown from the phone's own files.
      if ('address' in content && !contents.has(content)) files.remove(content.address)
  }

  get hasOlder() {
    return !!this.known.history.before
  }

  /** Also before the service has been asked, when all that was kept is perhaps only the end. */
  get mayHaveOlder() {
    return this.isLoaded ? this.hasOlder : this.messages.length >= kept
  }

  /** For a page that shows the conversation, until it leaves. */
  enter() {
    this.viewers++
  }

  /** Sets the memory of the past free. */
  leave() {
    this.viewers--
    if (!this.viewers) this.isLoaded = false
    this.know(this.known)
  }

  /** The service can be reached again. */
  async comeBack() {
    this.pause = firstPause
    await this.loadIfNeeded()
  }

  private async loadIfNeeded() {
    await this.restored
    if (this.viewers || this.readTo || isOnItsWay(this.known)) await this.load()
  }

  /** Fetches what was missed, and sends what has waited. Overtaken by another load, it ends with that. */
  load(): Promise<void> {
    clearTimeout(this.retry)
    const isLast = () => loading === this.loading
    const loading: Promise<void> = this.catchUp(isLast)
      .catch((error) => {
        if (!isLast()) return
        this.tryAgain()
        throw error
      })
      .then(() => (isLast() ? undefined : this.loading))
    return (this.loading = loading)
  }

  /** What is new comes first, and then what was known: it may have been read or taken back meanwhile. */
  private async catchUp(isLast: () => boolean) {
    await Promise.all([autoLoginChat(), this.restored])
    let isBehind = true
    for await (const newest of this.historyBefore(null)) {
      if (!isLast()) return
      const isFar = !newest.before || newest.messages.length >= longestWay
      if (!isFar && !reaches(this.known, newest)) continue
      const known = withNewest(this.known, newest)
      this.know(known)
      if (isBehind) this.tellWaiting()
      isBehind = false
      if (isFar || known.history.messages.length === newest.messages.length) return
    }
  }

  /** What the service hasn't heard of yet. Whoever has left the page has read nothing that came later. */
  private tellWaiting() {
    this.isLoaded = true
    if (!isOnItsWay(this.known)) this.pause = firstPause
    this.sendWaiting()
    if (this.readTo && this.readTo === this.lastOfOthers) void this.markRead()
    else this.readTo = undefined
  }

  protected tryAgain() {
    clearTimeout(this.retry)
    if (this.isForgotten) return
    this.retry = setTimeout(() => void this.loadIfNeeded().catch(() => {}), this.pause)
    this.pause = Math.min(2 * this.pause, longestPause)
  }

  loadOlder() {
    return (this.loadingOlder ??= this.fetchOlder().finally(() => (this.loadingOlder = undefined)))
  }

  /** The service's client goes back in one place at a time, so this neither disturbs a load nor outlasts it. */
  private async fetchOlder() {
    const { loading } = this
    await loading?.catch(() => {})
    if (!this.hasOlder) return
    const known = new Set(this.messages.map(({ id }) => id))
    for await (const older of this.historyBefore(this.known.history.before)) {
      if (loading !== this.loading) return
      const found = older.messages.filter(({ id }) => !known.has(id))
      if (older.before && found.length < atOnce) continue
      return this.know(withOlder(this.known, older))
    }
  }

  /** The service gives few messages at a time: this gives all that it has given so far. */
  private async *historyBefore(before: string | null) {
    let found: ChatHistory = { messages: [], before }
    do {
      const { code, desc, data } = await chat.getHistory(this.id, found.before ?? undefined)
      if (code !== 0 || !data || this.isForgotten) throw new Error(desc)
      found = { before: data.before, messages: [...data.messages, ...found.messages] }
      yield found
    } while (found.before)
  }

  /** New ones, as the service reports them. */
  take(messages: ChatMessage[]) {
    this.know(messages.reduce(withTold, this.known))
  }

  /** Only those that are known: the others will be asked for as they are by then. */
  change(messages: ChatMessage[]) {
    const known = new Set(this.messages.map(({ id }) => id))
    this.take(messages.filter(({ id }) => known.has(id)))
  }

  private get lastOfOthers() {
    return this.messages.findLast(({ isSelf }) => !isSelf)?.id
  }

  async markRead() {
    this.readTo = this.lastOfOthers
    const { code } = await chat.markRead(this.id)
    if (isOffline(code)) this.tryAgain()
    else this.readTo = undefined
  }

  forget() {
    this.isForgotten = true
    clearTimeout(this.retry)
    this.know(nothing)
  }
}
