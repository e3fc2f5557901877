import { shallowReactive } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { wait } from '@/framework/timing/wait'
import { readStoredImUserId } from '@/data/storedKeys'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import { isOffline, type ChatResult, type ChatContent, type ChatMessage } from '@/platform/chatRecords'
import { without, withStatus, withUnsent } from './known'
import { ThreadHistory } from './ThreadHistory'
import { keepUnsent, readDraft, restoreUnsent } from './unsent'

/** In milliseconds. On a weak connection a picture must not hold up the texts after it for long. */
const longestTurn = 10_000

/** What is said in one conversation, and what the user is about to say there. It outlives the pages that show it. */
export class Thread extends ThreadHistory {
  /** What the user has written and not yet sent. */
  draft = ''
  /** How far each file is that is being sent, from 0 to 1. */
  readonly progress = shallowReactive(new Map<string, number>())

  protected readonly restored: Promise<void>
  /** Messages are sent one after the other, so that they arrive in this order. */
  private lastInOrder: Promise<unknown> = Promise.resolve()
  private readonly keeping = new Debouncer(300)

  constructor(id: string) {
    super(id)
    this.draft = readDraft(id)
    this.restored = this.restore()
  }

  private async restore() {
    const unsent = await restoreUnsent(this.id)
    if (!this.isForgotten) this.know(unsent.reduce(withUnsent, this.known))
  }

  write(draft: string) {
    this.draft = draft
    this.keeping.run(() => void this.restored.then(() => this.keepUnsent()))
  }

  private keepUnsent() {
    if (!this.isForgotten) keepUnsent(this.id, this.draft, this.known.unsent)
  }

  async send(content: ChatContent) {
    await this.restored
    this.sendWaiting()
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

  protected sendWaiting() {
    for (const message of this.known.unsent) if (message.status === 'waiting') void this.resend(message)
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

  private post(message: ChatMessage): Promise<ChatResult<ChatMessage>> {
    const send = () =>
      chat
        .send(message, (fraction) => this.progress.set(message.id, fraction))
        .catch((error): ChatResult<ChatMessage> => ({ code: -1, desc: String(error) }))
    const sent = this.lastInOrder.then(send)
    // Videos and documents may take minutes, so what follows doesn't wait for them.
    const isLarge = ['video', 'file'].includes(message.content.kind)
    if (!isLarge) this.lastInOrder = Promise.race([sent, wait(longestTurn)])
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

  override forget() {
    super.forget()
    this.draft = ''
  }
}
