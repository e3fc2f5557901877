import { userSession } from '@/session/session'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { cursorPage } from '@/data/paging'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import { Post } from '../postRecords'

/** The newest posts; `cache` as of `apiPost`. */
export const fetchChannelPosts = (cursor: string, cache?: 'keep' | 'only') =>
  apiPost('/v1/feed/status/channel/recoomend', {
    data: { count: 10, cursor, channel: 'new', secretKey: '', content: '' },
    cache,
    read: (answer) => cursorPage(Post).fromJson(answer ?? {}),
  })

/** The newest posts under banners, with the number of unread messages. */
export class PostsChannelController extends RouteAwarePagedListController<Post> {
  protected readonly key = 'id'
  banners: Banner[] = []
  unreadCount = 0
  /** Of two. */
  tabIndex = 1

  override onReady() {
    void this.loadHeader()
    super.onReady()
  }

  private async loadHeader() {
    this.banners = await fetchBannerList(BannerListType.posts, 'only')
    await Promise.all([this.refreshBanners(), this.loadUnreadCount()])
  }

  private async refreshBanners() {
    await fetchBannerList(BannerListType.posts, 'keep').then(
      (banners) => (this.banners = banners),
      reportError,
    )
  }

  private async loadUnreadCount() {
    if (!userSession.isLoggedIn) return
    const count = fetchMessageCount(['comment', 'follow', 'like_status', 'like_comment'])
    await count.then((count) => (this.unreadCount = count), reportError)
  }

  protected fetchPage() {
    const { cursor } = this.pagingState
    return this.overLastKnown(
      () => fetchChannelPosts(cursor, 'only').then(({ list }) => list),
      this.fetchFrom(cursor),
    )
  }

  private async fetchFrom(cursor: string) {
    const { pagingState } = this
    const isFirst = pagingState.page === 1
    const { list, nextCursor } = await fetchChannelPosts(cursor, isFirst ? 'keep' : undefined)
    pagingState.cursor = nextCursor ?? '-1'
    return list
  }

  override reloadIfStale() {
    if (!this.isStale()) return
    void this.refreshBanners()
    void this.loadUnreadCount()
    if (this.tabIndex !== 0) void this.refreshSilentlyFromStart()
  }

  override onUserLogout() {
    super.onUserLogout()
    this.unreadCount = 0
  }
}
