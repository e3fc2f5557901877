import { frameDrawn } from '@/data/firstScreen'
import type { PageQuery } from '@/data/paging'
import type { Post } from '../postRecords'
import { FeedListController } from './FeedListController'
import { fetchFirstPosts, lastKnownPosts, takeFirstPosts } from './firstPosts'

/** Enough to fill most of the screen. More would delay the first frame. */
const firstRowCount = 4

/** The first list of the app. Shows the stored posts of the last start until the new ones have loaded. */
export class RecommendationsController extends FeedListController {
  private lastKnown: Post[] = []

  override onInit() {
    super.onInit()
    this.lastKnown = lastKnownPosts()
    this.showCachedRows(this.lastKnown.slice(0, firstRowCount))
  }

  protected override async load() {
    if (this.lastKnown.length) await frameDrawn()
    if (!this.lastKnown.length) return super.load()
    this.changeItems(this.lastKnown)
    return this.refreshSilentlyFromStart()
  }

  /** After a pull to refresh, the new posts replace the stored ones. */
  override loadList(options: Parameters<FeedListController['loadList']>[0] = {}) {
    if (options.refresh && !options.silent) this.lastKnown = []
    return super.loadList(options)
  }

  protected override fetchPage(query: PageQuery) {
    // A silent refresh requests all rows of a long list as one page.
    const isFirstPage = query.currentPage === 1 && query.numPerPage === this.pagingState.pageSize
    return isFirstPage ? (takeFirstPosts() ?? fetchFirstPosts(query)) : super.fetchPage(query)
  }

  protected override async afterLoad(page: Post[]) {
    const newest = new Map(page.map((post) => [post.id, post]))
    if (this.isTouched) this.putFirst(this.lastKnown.map((known) => newest.get(known.id) ?? known))
    this.lastKnown = []
  }

  override onUserLogout() {
    this.lastKnown = []
    super.onUserLogout()
  }
}
