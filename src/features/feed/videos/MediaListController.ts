import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { fetchPostDetail } from '../detail/postRequests'
import type { Post } from '../postRecords'
import { fetchUserVideos, fetchVideoRecommend } from './videoRequests'

/** A video followed by recommended ones or, with a "uid", by other videos of that user. */
export class MediaListController extends BaseController {
  posts: Post[] = []
  index = 0
  private isLoadingMore = false
  private readonly recommendedFor = new Set<string | null>()
  private lastUserPage = 0

  override onInit() {
    const known = this.page.input.detail as Post | undefined
    if (!known) return
    this.posts = [known]
    this.loadingStatus = QVLoadingStatus.completed
  }

  protected override async load(ask: Ask) {
    // The next load aborts a request of the last one.
    this.isLoadingMore = false
    const [id] = this.page.text('id').split(',')
    if (!this.posts.length) this.posts = [await ask(() => fetchPostDetail(id))]
    void this.showAt(this.index)
  }

  async showAt(index: number) {
    this.index = index
    if (index >= this.posts.length - 2) await this.loadMore()
  }

  private async loadMore() {
    if (!this.posts.length || this.isLoadingMore) return
    this.isLoadingMore = true
    try {
      this.posts.push(...(await this.fetchMore()))
    } catch (error) {
      reportError(error)
    } finally {
      this.isLoadingMore = false
    }
  }

  private async fetchMore() {
    const uid = this.page.text('uid')
    if (!uid) return this.fetchRecommended()
    const page = this.lastUserPage + 1
    const videos = await fetchUserVideos(uid, page)
    this.lastUserPage = page
    return this.unknownOf(videos)
  }

  /** Requests recommendations for the last video and, if they add none, for earlier ones. */
  private async fetchRecommended() {
    for (const [index, { id }] of this.posts.toReversed().entries()) {
      if (index && this.recommendedFor.has(id)) continue
      const videos = this.unknownOf(await fetchVideoRecommend(id))
      this.recommendedFor.add(id)
      if (videos.length) return videos
    }
    return []
  }

  private unknownOf(videos: Post[]) {
    const known = new Set(this.posts.map(({ id }) => id))
    return videos.filter(({ id }) => !known.has(id))
  }
}
