/*
 * Loads one kind of post list and keeps it in step with posts that are published or removed
 * elsewhere. `kind` selects a row of `feedKinds`, which decides on the path, the need for a
 * sign-in and whether new posts go first. Published posts arrive in two ways: through a watcher if
 * rows are already there, or in `afterLoad` when a response comes in. The nearby list also depends
 * on `phoneCity` and asks for the location when it can't name a city.
 */
import { watch } from 'vue'
import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import type { ListPage, PageQuery } from '@/data/paging'
import { links } from '@/platform/links'
import { permissions } from '@/platform/permissions'
import { shell } from '@/platform/shell'
import { userSession } from '@/session/session'
import { nearby, phoneCity } from './phoneCity'
import { isGoneFrom, newPosts, published } from '../postChanges'
import type { Post } from '../postRecords'
import { feedKinds, type FeedKind } from './feedKinds'
import { fetchFeedPage } from './feedRequests'

export class FeedListController extends PagedListController<Post> {
  protected readonly key = 'id'
  kind: FeedKind = 'recommended'
  requestQuery?: Record<string, unknown>
  /**
   * `RecommendationsController` reads this after loading, to decide whether its stored posts stay
   * at the top.
   */
  isTouched = false

  private isOpen = true
  private hasLoaded = false
  /**
   * Does nothing until `onInit` sets the real one, so `onClose` can call it in any case.
   */
  private stopListening = () => {}

  private get source() {
    return feedKinds[this.kind]
  }

  protected override async beforeLoad() {
    return userSession.isLoggedIn || !this.source.isForSignedIn
  }

  protected override query() {
    return this.requestQuery
  }

  /**
   * A list of followed users also has to reload after a new follow, which brings in posts it
   * doesn't have yet.
   */
  protected override watches(): Marker[] {
    return this.source.isOfFollowed ? ['online', 'feed', 'newFollows'] : ['online', 'feed']
  }

  override onInit() {
    watch(published, ([newest]) => newest && this.showPublished(newest.post))
    // The getter yields a boolean, so the callback runs when it turns true and not for every
    // change of the rows. Filtering makes it false again.
    watch(
      () => this.items?.some((post) => isGoneFrom(this.kind, post)),
      (someHave) => someHave && this.changeItems(this.items!.filter((post) => !isGoneFrom(this.kind, post))),
    )
    this.stopListening = shell.onLifecycle((state) => {
      if (state === 'resumed') this.refreshNearbyOnResume().catch(reportError)
    })
  }

  override onReady() {
    super.onReady()
    this.promptLocationForNearby().catch(reportError)
  }

  override onClose() {
    this.isOpen = false
    this.stopListening()
  }

  protected fetchPage(query: PageQuery): Promise<ListPage<Post>> {
    return fetchFeedPage(this.kind, query)
  }

  protected override async afterLoad(_page: Post[]) {
    if (!this.source.beginsWithNewPosts) return
    const sent = new Map(this.items!.map((post) => [post.id, post]))
    // On the first load all new posts go first, later just those missing from the rows. With the
    // new post 7 and the rows 8, 7, the first load gives 7, 8, while a refresh leaves 8, 7 in the
    // server's order.
    const first = newPosts().filter(({ id }) => !this.hasLoaded || !sent.has(id))
    // The server's version is newer than the published one.
    this.putFirst(first.map((post) => sent.get(post.id) ?? post))
    this.hasLoaded = true
  }

  /** `afterLoad` does this for a list that hasn't loaded yet. */
  private showPublished(post: Post) {
    // Before the first load there are no rows to change. Otherwise the post moves to the top, or
    // replaces its older version in place if the list doesn't begin with new posts.
    if (!this.items) return
    if (this.source.beginsWithNewPosts) this.putFirst([post])
    else this.changeItems(this.items.map((known) => (known.id === post.id ? post : known)))
  }

  protected putFirst(posts: Post[]) {
    // Rows with the same id are removed before the posts go in front, so no post appears twice.
    // Without posts the items aren't touched.
    const ids = new Set(posts.map(({ id }) => id))
    if (ids.size) this.changeItems([...posts, ...this.items!.filter(({ id }) => !ids.has(id))])
  }

  private get isNearby() {
    // Includes `isOpen`, because the callers ask again after waiting, when the list may have been
    // closed.
    return this.kind === 'city' && phoneCity.name === nearby && this.isOpen
  }

  /** Without a city, the server can't tell which posts are nearby. */
  private async promptLocationForNearby() {
    // Whether the city is known is settled once `located` is done. Asking earlier could show the
    // dialog for nothing.
    await phoneCity.located
    if (this.isNearby && (await showConfirmDialog('开启定位，获取更精准的附近内容～')))
      await openSystemSettings()
  }

  /** The user may have granted the location permission in the settings. */
  private async refreshNearbyOnResume() {
    if (!this.isNearby) return
    await phoneCity.locate('check')
    // Checked a second time, since locating may have found a city or the list may have been closed
    // meanwhile.
    if (this.isNearby) void this.loadList({ refresh: true })
  }
}

async function openSystemSettings() {
  // Where this address can't be opened, the location settings are used instead.
  const appSettings = 'app-settings:'
  if (await links.canOpen(appSettings)) await links.open(appSettings)
  else await permissions.openLocationSettings()
}
