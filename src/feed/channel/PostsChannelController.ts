import { userSession } from '@/session/session'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { BannerListType } from '@/framework/enums'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { cursorPage } from '@/data/paging'
import { fetchBannerList, type Banner } from '@/shared/banners'
import { fetchMessageCount } from '@/account/mine/fetchMessageCount'
import { Post } from '../postRecords'

/** The newest posts; `cacheMode` and `signal` as of `apiPost`. */
export const fetchChannelPosts = async (
  cursor: string,
  options: { cacheMode?: boolean; signal?: AbortSignal } = {},
) => {
  const data = { count: 10, cursor, channel: 'new', secretKey: '', content: '' }
  const answer = await apiPost('/v1/feed/status/channel/recoomend', { data, ...options })
  return cursorPage(Post).fromJson(answer ?? {})
}

/** The newest posts under banners, with the number of unread messages. */
export class PostsChannelController extends RouteAwarePagedListController<Post> {
  banners: Banner[] = []
  unreadCount = 0
  /** Of two. */
  tabIndex = 1

  override onReady() {
    void this.loadHeader()
    super.onReady()
  }

  private async loadHeader() {
    this.banners = await fetchBannerList(BannerListType.posts, true)
    await Promise.all([this.refreshBanners(), this.loadUnreadCount()])
  }

  private async refreshBanners() {
    await fetchBannerList(BannerListType.posts, false).then(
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
      () => fetchChannelPosts(cursor, { cacheMode: true }).then(({ list }) => list),
      this.fetchFrom(cursor),
    )
  }

  private async fetchFrom(cursor: string) {
    const { signal, pagingState } = this
    const isFirst = pagingState.page === 1
    const { list, nextCursor } = await fetchChannelPosts(cursor, {
      cacheMode: isFirst ? false : undefined,
      signal,
    })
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
    void this.loadList({ refresh: true })
  }
}
