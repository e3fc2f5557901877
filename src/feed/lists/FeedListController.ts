import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import type { PageQuery } from '@/data/paging'
import { links } from '@/platform/links'
import { permissions } from '@/platform/permissions'
import { shell } from '@/platform/shell'
import { nearby, phoneCity } from '../home/phoneCity'
import type { Post } from '../postRecords'
import { openFeedLists } from './feedLists'
import { fetchFeedPage, type FeedKind } from './feedRequests'

/** A list of posts. */
export class FeedListController extends PagedListController<Post> {
  protected readonly key = 'id'
  kind: FeedKind = 'recommended'
  /** What the view that shows the list asks for besides. */
  narrowing?: Record<string, unknown>

  private isReady = false
  /** A new post that has come before the list. */
  private pendingPost: Post | null = null
  private stopListening = () => {}

  protected override query() {
    return this.narrowing
  }

  override onInit() {
    openFeedLists.add(this)
    this.stopListening = shell.onLifecycle((state) => {
      if (state === 'resumed') this.refreshNearbyOnResume().catch(reportError)
    })
  }

  override onReady() {
    super.onReady()
    this.promptLocationForNearby().catch(reportError)
  }

  override onClose() {
    openFeedLists.delete(this)
    this.stopListening()
  }

  /** The app starts with the recommendations of the last time, until the new ones have come. */
  protected fetchPage(query: PageQuery) {
    const { kind } = this
    const isKept = query.currentPage === 1 && kind !== 'search'
    const request = fetchFeedPage(kind, query, isKept ? 'keep' : undefined)
    if (kind !== 'recommended') return request
    return this.overLastKnown(() => fetchFeedPage(kind, query, 'only').then(({ list }) => list), request)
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
  }

  private get isNearby() {
    return this.kind === 'city' && phoneCity.name === nearby && openFeedLists.has(this)
  }

  /** Without a city the list can only guess what is near. */
  private async promptLocationForNearby() {
    await phoneCity.located
    if (this.isNearby && (await showConfirmDialog('开启定位，获取更精准的附近内容～')))
      await openSystemSettings()
  }

  /** The user may have come back from the settings. */
  private async refreshNearbyOnResume() {
    if (!this.isNearby) return
    await phoneCity.locate('check')
    if (this.isNearby) void this.loadList({ refresh: true })
  }
}

async function openSystemSettings() {
  const appSettings = 'app-settings:'
  if (await links.canOpen(appSettings)) await links.open(appSettings)
  else await permissions.openLocationSettings()
}
