import { shallowReactive } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { readStoredImUserId } from '@/data/storedKeys'
import { showToast } from '@/net/overlay'
import { chat } from '@/platform/chat'
import {
  isOffline,
  type ChatAnswer,
  type ChatContent,
  type ChatHistory,
  type ChatMessage,
} from '@/platform/chatRecords'
import { files } from '@/platform/files'
import { autoLoginChat } from '../chatSession'
import {
  messagesOf,
  nothing,
  reaches,
  withNewest,
  withOlder,
  without,
  withoutPast,
  withStatus,
  withTold,
  withUnsent,
  type Known,
} from './known'
import { keepUnsent, readUnsent } from './unsent'

/** After a break so many messages are asked for again at the most; a longer one opens the conversation anew. */
const longestWay = 300
/** So many older messages come together. */
const atOnce = 40
/** So many stay when nobody looks at the conversation any more: what the service gives at first. */
const kept = 15
/** After a lost answer it is tried again: at first after so many milliseconds, then ever more seldom. */
const [firstPause, longestPause] = [3000, 60_000]

const isOnItsWay = ({ unsent }: Known) => unsent.some(({ status }) => status !== 'failed')

/** What is said in one conversation, and what the user is about to say there. It outlives the pages that show it. */
export class Thread {
  /** The oldest first, with those that are being sent or couldn't be. */
  messages: ChatMessage[] = []
  isLoaded = false
  /** What the user has written and not yet sent. */
  draft = ''
  /** How far each file is that is being sent, from 0 to 1. */
  readonly progress = shallowReactive(new Map<string, number>())

  private known = nothing
  private viewers = 0
  /** The user has read up to this message, which the service hasn't confirmed yet. */
  private readTo?: string
  private loading?: Promise<void>
  private loadingOlder?: Promise<void>
  private retry?: ReturnType<typeof setTimeout>
  private pause = firstPause
  /** Texts go out one after the other, or they could arrive in another order. */
  private lastText: Promise<unknown> = Promise.resolve()
  private readonly keeping = new Debouncer(300)
  private isForgotten = false

  constructor(readonly id: string) {
    const { draft, messages } = readUnsent(id)
    this.draft = draft
    this.know({ ...nothing, unsent: messages })
    return shallowReactive(this) as this
  }

  private know(known: Known) {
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
    await autoLoginChat()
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
    this.resendWaiting()
    if (this.readTo && this.readTo === this.lastOfOthers) void this.markRead()
    else this.readTo = undefined
  }

  private tryAgain() {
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

  write(draft: string) {
    this.draft = draft
    this.keeping.run(() => this.keepUnsent())
  }

  private keepUnsent() {
    if (!this.isForgotten) keepUnsent(this.id, this.draft, this.known.unsent)
  }

  send(content: ChatContent) {
    this.resendWaiting()
    const sender = readStoredImUserId()
    return this.showAndSend({
      id: `${sender}-${Date.now()}-${Math.random().toString(36).slice(2)}`,
      conversationID: this.id,
      timestamp: 0,
      isSelf: true,
      sender,
      nickName: '',
      faceUrl: this.messages.findLast(({ isSelf }) => isSelf)?.faceUrl ?? '',
      status: 'sending',
      isRead: false,
      isRecalled: false,
      content,
    })
  }

  /** A message that is sent again comes last, as if it were new. */
  resend(message: ChatMessage) {
    return this.showAndSend({ ...message, status: 'sending' })
  }

  private resendWaiting() {
    const waiting = this.known.unsent.filter(({ status }) => status === 'waiting')
    if (!waiting.length) this.pause = firstPause
    for (const message of waiting) void this.resend(message)
  }

  private async showAndSend(message: ChatMessage) {
    // The phone's clock may be behind the service's.
    const last = this.messages.at(-1)?.timestamp ?? 0
    const sending = { ...message, timestamp: Math.max(Date.now() / 1000, last) }
    this.know(withUnsent(this.known, sending))
    this.keepUnsent()
    const { code, desc, data } = await this.post(sending)
    this.progress.delete(message.id)
    if (this.isForgotten) return
    const isLost = isOffline(code)
    if (code === 0 && data) this.take([data])
    else this.know(withStatus(this.known, message.id, isLost ? 'waiting' : 'failed'))
    this.keepUnsent()
    if (isLost) this.tryAgain()
    else if (code !== 0) showToast(desc)
  }

  private post(message: ChatMessage): Promise<ChatAnswer<ChatMessage>> {
    const send = () =>
      chat
        .send(message, (fraction) => this.progress.set(message.id, fraction))
        .catch((error): ChatAnswer<ChatMessage> => ({ code: -1, desc: String(error) }))
    if ('address' in message.content) return send()
    const sent = this.lastText.then(send)
    this.lastText = sent
    return sent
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

  async recall(message: ChatMessage) {
    const { code, desc } = await chat.recallMessage(message)
    if (code === 0) this.change([{ ...message, isRecalled: true }])
    else showToast(desc)
  }

  /** Only for the user: everybody else still sees it. */
  async remove(message: ChatMessage) {
    const { code, desc } =
      message.status === 'sent' ? await chat.deleteMessage(message) : { code: 0, desc: '' }
    if (code !== 0) return showToast(desc)
    this.know(without(this.known, message.id))
    this.keepUnsent()
  }

  forget() {
    this.isForgotten = true
    clearTimeout(this.retry)
    this.know(nothing)
    this.draft = ''
  }
}
