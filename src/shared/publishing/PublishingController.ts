import { closeKeyboard } from '@/framework/forms/closeKeyboard'
import { FormController } from '@/framework/forms/FormController'
import type { Ask } from '@/framework/controllers/BaseController'
import { watchKeyboardHeight } from '@/framework/forms/KeyboardHeightMemory'
import { reportError } from '@/framework/reportError'
import { storedMedia, type MediaGridItem, type RemoteMediaItem } from '@/media/grids/mediaItems'
import { showLoading } from '@/framework/overlays/loading'
import { TopicEditor } from '../topics/TopicEditor'
import { fetchTopicTags } from '../topics/topicTags'

/**
 * Writes something with pictures, a title and a text with topics, which is then published or kept as a draft. Its page
 * is a `PublishingPage`.
 */
export abstract class PublishingController extends FormController {
  media: MediaGridItem[] = []
  title = ''
  readonly content = new TopicEditor()
  /** What is on its way to the server, from the tap until the answer. */
  saving: 'publication' | 'draft' | null = null

  protected abstract readonly topicKind: Parameters<typeof fetchTopicTags>[0]
  protected override readonly exitQuestion = {
    title: '确认退出？',
    message: '退出将撤销所有已编辑内容',
    cancelText: '再想想',
  }
  private stopWatchingKeyboard = () => {}

  abstract publish(): Promise<void>
  abstract saveDraft(): Promise<void>

  override onInit() {
    super.onInit()
    // The back key closes the keyboard, but the field would stay as large as for writing.
    this.stopWatchingKeyboard = watchKeyboardHeight((height) => height || closeKeyboard())
  }

  override onClose() {
    this.stopWatchingKeyboard()
  }

  /** Nobody waits for the topics. */
  protected override load(ask: Ask) {
    this.loadTopicTags().catch(reportError)
    return super.load(ask)
  }

  private async loadTopicTags() {
    this.content.allTopicTags = await fetchTopicTags(this.topicKind)
  }

  /**
   * Uploads the media and then sends all that has been entered by then, one thing at a time. Meanwhile the user may
   * go on writing; whoever leaves before the uploads have ended sends nothing.
   */
  protected async save(
    what: 'publication' | 'draft',
    send: (media: RemoteMediaItem[]) => Promise<unknown>,
  ): Promise<void> {
    if (this.saving) return
    this.saving = what
    try {
      const media = await storedMedia(() => this.media)
      await this.submit(async () => {
        const endLoading = showLoading(what === 'publication' ? '发布中...' : undefined)
        await send(media).finally(endLoading)
      })
    } finally {
      this.saving = null
    }
  }

  /** What the former user has written goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
