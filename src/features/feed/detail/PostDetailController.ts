import { watch } from 'vue'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { whenGone } from '@/net/whenGone'
import { showShareSheet } from '@/shared/sharing/showShareSheet'
import { dropRemovedPost, published } from '../postChanges'
import type { Post } from '../postRecords'
import { openPostEditor } from '../routes'
import { fetchPostDetail, removePost } from './postRequests'

export class PostDetailController extends BaseController {
  post: Post | null = null
  private postId = ''
  focusCommentId?: string

  override onInit() {
    ;[this.postId, this.focusCommentId] = this.page.text('id').split(',')
    // After an edit whose editor has closed beneath another page.
    watch(published, ([newest]) => {
      if (newest?.post.id === this.postId) void this.loadAndMarkCompleted()
    })
    const known = this.page.input.detail as Post | undefined
    if (!known) return
    this.post = known
    this.loadingStatus = QVLoadingStatus.completed
  }

  protected override async load(_ask: Ask) {
    this.post = await whenGone(fetchPostDetail(this.postId), () => {
      // Also removes the data that the card passed on.
      Object.assign(this, { post: null, loadingStatus: QVLoadingStatus.loading })
    })
  }

  share() {
    return showShareSheet({ description: this.post?.content, picture: this.post?.cover })
  }

  async showMore() {
    const choice = await showOptionSheet([
      { label: '编辑', code: 'edit' },
      { label: '分享', code: 'share' },
      { label: '删除', code: 'remove' },
    ])
    if (choice?.code === 'edit') void openPostEditor(this.postId)
    if (choice?.code === 'share') await this.share()
    if (choice?.code === 'remove') await this.remove()
  }

  private async remove() {
    if (!(await showConfirmDialog('确认删除该动态？', { confirmText: '删除' }))) return
    await removePost(this.postId)
    this.page.close()
    dropRemovedPost(this.postId)
  }
}
