import { shallowReactive } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { wait } from '@/framework/timing/wait'
import { readStoredImUserId } from '@/data/storedKeys'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import { isOffline, type ChatResult, type ChatContent, type ChatMessage } from '@/platform/chatRecords'
import { ThreadHistory } from './ThreadHistory'
import { without, withStatus, withUnsent } from './threadState'
import { readDraft, restoreUnsent, storeUnsent } from './unsent'

/** In milliseconds. Then the next message is sent, although this one is still uploading. */
const maxTurn = 10_000

/** The messages and the draft of a conversation. Outlives the pages that show it. */
export class Thread extends ThreadHistory {
  draft = ''
  /** Upload progress by message id, from 0 to 1. */
  readonly progress = shallowReactive(new Map<string, number>())

  protected readonly restored: Promise<void>
  /** Messages are sent one after the other, to keep their order. */
  private lastInOrder: Promise<unknown> = Promise.resolve()
  private readonly saving = new Debouncer(300)

  constructor(id: string) {
    super(id)
    this.draft = readDraft(id)
    this.restored = this.restore()
  }

  private async restore() {
    const unsent = await restoreUnsent(this.id)
    if (!this.isForgotten) this.update(unsent.reduce(withUnsent, this.state))
  }

  write(draft: string) {
    this.draft = draft
    this.saving.run(() => void this.restored.then(() => this.storeUnsent()))
  }

  private storeUnsent() {
    if (!this.isForgotten) storeUnsent(this.id, this.draft, this.state.unsent)
  }

  async send(content: ChatContent) {
    await this.restored
    // The service may already have the waiting messages, so these and later ones wait for the history.
    const mustWait = !this.isLoaded && this.state.unsent.some(({ status }) => status === 'waiting')
    if (!mustWait) this.sendWaiting()
    // Loads it again at once, as when the connection is back.
    else if (this.retry) void this.onConnected().catch(() => {})
    const sender = readStoredImUserId()
    return this.showAndSend({
      id: `${sender}-${Date.now()}-${Math.random().toString(36).slice(2)}`,
      conversationID: this.id,
      timestamp: 0,
      isSelf: true,
      sender,
      nickName: '',
      faceUrl: this.messages.findLast(({ isSelf }) => isSelf)?.faceUrl ?? '',
      status: mustWait ? 'waiting' : 'sending',
      isRead: false,
      isRecalled: false,
      content,
    })
  }

  /** Moves the message to the end. */
  resend(message: ChatMessage) {
    return this.showAndSend({ ...message, status: 'sending' })
  }

  protected sendWaiting() {
    for (const message of this.state.unsent) if (message.status === 'waiting') void this.resend(message)
  }

  private async showAndSend(message: ChatMessage) {
    // The phone's clock may be behind the service's.
    const last = this.messages.at(-1)?.timestamp ?? 0
    const sending = { ...message, timestamp: Math.max(Date.now() / 1000, last) }
    this.update(withUnsent(this.state, sending))
    this.storeUnsent()
    if (sending.status === 'waiting') return
    const { code, desc, data } = await this.post(sending)
    this.progress.delete(message.id)
    if (this.isForgotten) return
    const isLost = isOffline(code)
    if (code === 0 && data) this.receive([data])
    else this.update(withStatus(this.state, message.id, isLost ? 'waiting' : 'failed'))
    this.storeUnsent()
    if (isLost) this.scheduleRetry()
    else if (code !== 0) showToast(desc)
  }

  private post(message: ChatMessage): Promise<ChatResult<ChatMessage>> {
    const user = readStoredImUserId()
    const send = async (): Promise<ChatResult<ChatMessage>> => {
      // Another user may have signed in while the message was queued.
      if (readStoredImUserId() !== user) return { code: -1, desc: '' }
      // Or the user has deleted it.
      if (!this.state.unsent.some(({ id }) => id === message.id)) return { code: 0, desc: '' }
      return chat
        .send(message, (fraction) => this.progress.set(message.id, fraction))
        .catch((error) => ({ code: -1, desc: String(error) }))
    }
    const { kind } = message.content
    const earlier = this.lastInOrder
    // Many photos can take minutes, so only other photos wait for all of them.
    const turn = kind === 'picture' ? earlier : Promise.race([earlier, wait(maxTurn)])
    const sent = turn.then(send)
    // Nothing waits for videos and documents.
    if (kind !== 'video' && kind !== 'file')
      this.lastInOrder = Promise.race([Promise.all([earlier, sent]), earlier.then(() => wait(maxTurn))])
    return sent
  }

  async recall(message: ChatMessage) {
    const { code, desc } = await chat.recallMessage(message)
    if (code === 0) this.receiveChanges([{ ...message, isRecalled: true }])
    else showToast(desc)
  }

  /** Other users still see the message. */
  async remove(message: ChatMessage) {
    const { code, desc } =
      message.status === 'sent' ? await chat.deleteMessage(message) : { code: 0, desc: '' }
    if (code !== 0) return showToast(desc)
    this.update(without(this.state, message.id))
    this.storeUnsent()
  }

  override forget() {
    super.forget()
    this.draft = ''
  }
}
