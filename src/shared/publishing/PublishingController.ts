import { closeKeyboard } from '@/framework/forms/closeKeyboard'
import { FormController } from '@/framework/forms/FormController'
import type { Ask } from '@/framework/controllers/BaseController'
import { watchKeyboardHeight } from '@/framework/forms/KeyboardHeightMemory'
import { reportError } from '@/framework/reportError'
import { storedMedia, type MediaGridItem, type RemoteMediaItem } from '@/media/grids/mediaItems'
import { showLoading } from '@/framework/overlays/loading'
import { TopicEditor } from '../topics/TopicEditor'
import { fetchTopicTags } from '../topics/topicTags'

export abstract class PublishingController extends FormController {
  media: MediaGridItem[] = []
  title = ''
  readonly content = new TopicEditor()
  /** What is being saved, uploads included. */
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
    // The back key hides the keyboard without a blur event, so the layout for writing would stay.
    this.stopWatchingKeyboard = watchKeyboardHeight((height) => height || closeKeyboard())
  }

  override onClose() {
    this.stopWatchingKeyboard()
  }

  protected override load(ask: Ask) {
    this.loadTopicTags().catch(reportError)
    return super.load(ask)
  }

  private async loadTopicTags() {
    this.content.allTopicTags = await fetchTopicTags(this.topicKind)
  }

  /** Sends the entries as they are after the uploads, because the user can keep writing meanwhile. */
  protected async save(
    what: 'publication' | 'draft',
    send: (media: RemoteMediaItem[]) => Promise<unknown>,
  ): Promise<void> {
    if (this.saving) return
    this.saving = what
    try {
      const media = await storedMedia(() => this.media)
      await this.submit(async () => {
        const endLoading = showLoading(what === 'publication' ? '发布中...' : undefined, this.page)
        await send(media).finally(endLoading)
      })
    } finally {
      this.saving = null
    }
  }

  override onUserLogout() {
    this.page.close()
  }
}
