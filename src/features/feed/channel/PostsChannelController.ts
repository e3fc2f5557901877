import { cursorPage } from '@/data/paging'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { userSession } from '@/session/session'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import { Post } from '../postRecords'

const first = '0'

const fetchChannelPosts = (cursor: string, cache?: 'keep' | 'only') =>
  apiPost('/v1/feed/status/channel/recoomend', {
    data: { count: 10, cursor, channel: 'new', secretKey: '', content: '' },
    cache,
    read: cursorPage(Post),
  })

export class PostsChannelController extends RouteAwarePagedListController<Post> {
  protected readonly key = 'id'
  banners: Banner[] = []
  unreadCount = 0
  /** Tab 1 shows the posts. */
  tabIndex = 1

  protected override load() {
    this.loadHeader().catch(reportError)
    return super.load()
  }

  private async loadHeader() {
    if (!this.banners.length) this.banners = await fetchBannerList(BannerListType.posts, 'only')
    this.refreshHeader()
  }

  private refreshHeader() {
    this.refreshBanners().catch(reportError)
    this.loadUnreadCount().catch(reportError)
  }

  private async refreshBanners() {
    this.banners = await fetchBannerList(BannerListType.posts, 'keep')
  }

  private async loadUnreadCount() {
    if (!userSession.isLoggedIn) return
    this.unreadCount = await fetchMessageCount(['comment', 'follow', 'like_status', 'like_comment'])
  }

  protected fetchPage() {
    const { cursor } = this.pagingState
    return this.withCachedRows(
      async () => (await fetchChannelPosts(first, 'only')).list,
      fetchChannelPosts(cursor, cursor === first ? 'keep' : undefined),
    )
  }

  override reloadIfStale() {
    if (!this.isStale()) return
    this.refreshHeader()
    if (this.tabIndex !== 0) void this.refreshSilentlyFromStart()
  }

  override onUserLogout() {
    super.onUserLogout()
    this.unreadCount = 0
  }
}
