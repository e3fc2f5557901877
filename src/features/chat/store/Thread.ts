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

/** So many pages back a gap is filled that a break of the connection has left; a longer one is opened anew. */
const longestGap = 20
/** So many older messages come together. */
const atOnce = 40
/** So many messages stay when nobody looks at the conversation any more. */
const kept = 60
/** After a lost answer it is tried again: at first after so many milliseconds, then ever more seldom. */
const [firstPause, longestPause] = [3000, 60_000]

/** What the user has sent is still shown from the phone's own files. */
const releaseFiles = (messages: ChatMessage[]) =>
  messages.forEach(({ content }) => 'address' in content && files.remove(content.address))

/** What is said in one conversation, and what the user is about to say there. It outlives the pages that show it. */
export class Thread {
  /** The oldest first, with those that are being sent or couldn't be. */
  messages: ChatMessage[] = []
  isLoaded = false
  /** What the user has written and not yet sent. */
  draft = ''
  /** How far each file is that is being sent, from 0 to 1. */
  readonly progress = shallowReactive(new Map<string, number>())

  private known: Known = { pages: [], heard: [], unsent: [] }
  private isShown = false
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
    this.know({ ...this.known, unsent: messages })
    return shallowReactive(this) as this
  }

  private know(known: Known) {
    this.known = known
    this.messages = messagesOf(known)
  }

  get hasOlder() {
    return !!this.known.pages[0]?.before
  }

  private get waiting() {
    return this.known.unsent.filter(({ status }) => status === 'waiting')
  }

  /** For a page that shows the conversation, until it leaves. */
  enter() {
    this.isShown = true
    return this.load()
  }

  /** Sets the memory of a long past free. */
  leave() {
    this.isShown = this.isLoaded = false
    const all = this.messages
    this.know(withoutPast(this.known, kept))
    const left = new Set(this.messages)
    releaseFiles(all.filter((message) => !left.has(message)))
  }

  /** The service can be reached again. */
  async comeBack() {
    this.pause = firstPause
    await this.loadIfNeeded()
  }

  private async loadIfNeeded() {
    if (this.isShown || this.waiting.length) await this.load()
  }

  /** Fetches what was missed, and sends what has waited. Overtaken by another load, it ends with that. */
  load(): Promise<void> {
    clearTimeout(this.retry)
    const loading: Promise<void> = this.fetchNewest().then(
      (newest) => (loading === this.loading ? this.catchUp(newest) : this.loading),
      (error) => {
        if (loading !== this.loading) return this.loading
        this.tryAgain()
        throw error
      },
    )
    return (this.loading = loading)
  }

  private catchUp(newest: ChatHistory[]) {
    this.know(withNewest(this.known, newest))
    this.isLoaded = true
    if (!this.waiting.length) this.pause = firstPause
    this.resendWaiting()
  }

  private tryAgain() {
    clearTimeout(this.retry)
    if (this.isForgotten) return
    this.retry = setTimeout(() => void this.loadIfNeeded().catch(() => {}), this.pause)
    this.pause = Math.min(2 * this.pause, longestPause)
  }

  private async fetchNewest() {
    await autoLoginChat()
    const pages = [await this.ask()]
    while (pages[0].before && pages.length <= longestGap && !reaches(this.known, pages))
      pages.unshift(await this.ask(pages[0].before))
    return pages
  }

  loadOlder() {
    return (this.loadingOlder ??= this.fetchOlder().finally(() => (this.loadingOlder = undefined)))
  }

  /** The service gives few at a time. Together they cost the screen less. */
  private async fetchOlder() {
    const asked = this.known.pages[0]?.before
    const known = new Set(this.messages.map(({ id }) => id))
    const pages: ChatHistory[] = []
    let found = 0
    for (let before = asked; before && found < atOnce; before = pages[0].before) {
      const page = await this.ask(before)
      pages.unshift(page)
      found += page.messages.filter(({ id }) => !known.has(id)).length
    }
    // Unless the conversation was opened anew meanwhile.
    if (this.known.pages[0]?.before === asked) this.know(withOlder(this.known, pages))
  }

  private async ask(before?: string): Promise<ChatHistory> {
    const { code, desc, data } = await chat.getHistory(this.id, before)
    if (code !== 0 || !data || this.isForgotten) throw new Error(desc)
    return data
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
    return this.deliver({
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
    return this.deliver({ ...message, status: 'sending' })
  }

  private resendWaiting() {
    for (const message of this.waiting) void this.resend(message)
  }

  private async deliver(message: ChatMessage) {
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
    releaseFiles(this.messages)
    this.know({ pages: [], heard: [], unsent: [] })
    this.draft = ''
  }
}
