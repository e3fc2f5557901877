import { PagedListController } from '@/framework/controllers/PagedListController'
import { findRegisteredController } from '@/framework/controllers/liveControllers'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { pagingQueryJson } from '@/data/paging'
import { links } from '@/platform/links'
import { permissions } from '@/platform/permissions'
import { shell } from '@/platform/shell'
import { HomeController, nearby } from '../home/HomeController'
import type { Post } from '../postRecords'
import { feedListTags } from './feedLists'
import { fetchFeedPage } from './feedRequests'

/** A list of posts. Its title says which. */
export class FeedListController extends PagedListController<Post> {
  title = ''
  query?: Record<string, unknown>
  /** Tells the list from all others that are open. */
  tag = ''

  private isReady = false
  /** A new post that has come before the list. */
  private pendingPost: Post | null = null
  private stopListening = () => {}

  protected override get pageQuery() {
    return pagingQueryJson(this.pagingState, this.query)
  }

  override onInit() {
    const keys = Object.keys(this.query ?? {}).join()
    this.tag = `homeActivityList_${this.title}_${keys}_${this.page.id}`
    feedListTags.set(this.tag, this)
    this.stopListening = shell.onLifecycle((state) => {
      if (state === 'resumed') this.refreshNearbyOnResume().catch(reportError)
    })
  }

  override onReady() {
    super.onReady()
    this.promptLocationForNearby().catch(reportError)
  }

  override onClose() {
    feedListTags.delete(this.tag)
    this.stopListening()
  }

  /** The app starts with the recommendations of the last time, until the new ones have come. */
  protected fetchPage() {
    const { title, pageQuery, signal } = this
    const isKept = pageQuery.currentPage === 1 && title !== '搜索'
    const request = fetchFeedPage(title, pageQuery, { cacheMode: isKept ? false : undefined, signal })
    if (title !== '推荐') return request
    return this.overLastKnown(() => fetchFeedPage(title, pageQuery, { cacheMode: true }), request)
  }

  protected override async afterLoad() {
    this.isReady = true
    const post = this.pendingPost
    this.pendingPost = null
    if (post) this.insertNewPost(post)
  }

  /** Puts a new post first, as soon as there is a list. */
  insertNewPost(post: Post) {
    if (!this.isReady) this.pendingPost = post
    else this.changeItems([post, ...this.without(post.id)])
  }

  removePost(id: string | null) {
    if (this.items) this.changeItems(this.without(id))
  }

  private without(id: string | null) {
    return (this.items ?? []).filter((post) => post.id !== id)
  }

  override onUserLogout() {
    super.onUserLogout()
    this.isReady = false
    if (this.title !== '关注' && this.title !== '我的') void this.loadList({ refresh: true })
  }

  private get isNearby() {
    return this.title === nearby && feedListTags.has(this.tag)
  }

  /** Without a city the list can only guess what is near. */
  private async promptLocationForNearby() {
    await findRegisteredController(HomeController)?.located
    if (this.isNearby && (await showConfirmDialog('开启定位，获取更精准的附近内容～')))
      await openSystemSettings()
  }

  /** The user may have come back from the settings. */
  private async refreshNearbyOnResume() {
    if (!this.isNearby) return
    await findRegisteredController(HomeController)?.locateCity('check')
    if (this.isNearby) void this.loadList({ refresh: true })
  }
}

async function openSystemSettings() {
  const appSettings = 'app-settings:'
  if (await links.canOpen(appSettings)) await links.open(appSettings)
  else await permissions.openLocationSettings()
}
