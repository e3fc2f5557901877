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
import { areJoined, placed, withNewest } from './messageOrder'
import { keepUnsent, readUnsent } from './unsent'

/** So many steps back a gap is filled that a break of the connection has left; a longer one is opened anew. */
const longestGap = 20
/** So many older messages come together. */
const atOnce = 40
/** So many messages stay when nobody looks at the conversation any more. */
const kept = 60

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

  /** What the messages before the first are asked for with. */
  private before: string | null = null
  private loadingOlder?: Promise<void>
  /** Texts go out one after the other, or they could arrive in another order. */
  private lastText: Promise<unknown> = Promise.resolve()
  private readonly keeping = new Debouncer(300)
  private isForgotten = false

  constructor(readonly id: string) {
    Object.assign(this, readUnsent(id))
    return shallowReactive(this) as this
  }

  get hasOlder() {
    return this.before !== null
  }

  /** Fetches the newest messages, and whatever was missed between them and those that are known. */
  async load() {
    await autoLoginChat()
    let { messages: newest, before } = await this.ask()
    const known = this.messages.filter(({ status }) => status === 'sent')
    for (let step = 0; step < longestGap && known.length && before && !areJoined(known, newest); step++) {
      const more = await this.ask(before)
      newest = [...more.messages, ...newest]
      before = more.before
    }
    if (!this.isLoaded || !areJoined(known, newest)) this.before = before
    this.messages = withNewest(this.messages, newest)
    this.isLoaded = true
  }

  loadOlder() {
    return (this.loadingOlder ??= this.fetchOlder().finally(() => (this.loadingOlder = undefined)))
  }

  /** The service gives few at a time. Together they cost the screen less. */
  private async fetchOlder() {
    const known = new Set(this.messages.map(({ id }) => id))
    const asked = this.before
    let older: ChatMessage[] = []
    let before = asked
    while (before && older.length < atOnce) {
      const more = await this.ask(before)
      older = [...more.messages.filter(({ id }) => !known.has(id)), ...older]
      before = more.before
    }
    // Unless the conversation was opened anew meanwhile.
    if (this.before !== asked) return
    this.before = before
    this.messages = [...older, ...this.messages]
  }

  private async ask(before?: string): Promise<ChatHistory> {
    const { code, desc, data } = await chat.getHistory(this.id, before)
    if (code !== 0 || !data || this.isForgotten) throw new Error(desc)
    return data
  }

  /** New or changed ones, as the service reports them. */
  take(messages: ChatMessage[]) {
    this.messages = messages.reduce(placed, this.messages)
  }

  change(messages: ChatMessage[]) {
    const changed = new Map(messages.map((message) => [message.id, message]))
    this.messages = this.messages.map((message) => changed.get(message.id) ?? message)
  }

  write(draft: string) {
    this.draft = draft
    this.keeping.run(() => this.keepUnsent())
  }

  private keepUnsent() {
    if (!this.isForgotten) keepUnsent(this.id, this.draft, this.messages)
  }

  send(content: ChatContent) {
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

  /** What had no network goes out as soon as there is one. */
  resendWaiting() {
    for (const message of this.messages) if (message.status === 'waiting') void this.resend(message)
  }

  private async deliver(message: ChatMessage) {
    // The phone's clock may be behind the service's.
    const last = this.messages.at(-1)?.timestamp ?? 0
    const sending = { ...message, timestamp: Math.max(Date.now() / 1000, last) }
    this.take([sending])
    this.keepUnsent()
    const { code, desc, data } = await this.post(sending)
    this.progress.delete(message.id)
    if (this.isForgotten) return
    // Its picture is there already, and need not come from the network. A file is opened by its address there.
    const { content } = message.content.kind === 'file' && data ? data : message
    if (code === 0 && data) this.take([{ ...data, content }])
    else this.take([{ ...sending, status: isOffline(code) ? 'waiting' : 'failed' }])
    this.keepUnsent()
    if (code !== 0 && !isOffline(code)) showToast(desc)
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
    this.messages = this.messages.filter(({ id }) => id !== message.id)
    this.keepUnsent()
  }

  /** Sets the memory of a long past free. */
  leave() {
    const past = new Set(this.messages.slice(0, -kept).filter(({ status }) => status === 'sent'))
    if (!past.size) return
    releaseFiles([...past])
    this.messages = this.messages.filter((message) => !past.has(message))
    this.isLoaded = false
  }

  forget() {
    this.isForgotten = true
    releaseFiles(this.messages)
    this.messages = []
    this.draft = ''
  }
}
