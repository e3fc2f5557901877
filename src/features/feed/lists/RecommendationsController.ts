import { frameDrawn } from '@/data/firstScreen'
import type { PageQuery } from '@/data/paging'
import type { Post } from '../postRecords'
import { FeedListController } from './FeedListController'
import { fetchFirstPosts, lastKnownPosts, takeFirstPosts } from './firstPosts'

/** So many fill most of the screen. Each one more would keep them waiting. */
const drawnAtFirst = 4

/** What the app opens with: the recommendations of the last time, and the newest as soon as they have come. */
export class RecommendationsController extends FeedListController {
  private lastKnown: Post[] = []

  override onInit() {
    super.onInit()
    this.lastKnown = lastKnownPosts()
    this.showCachedRows(this.lastKnown.slice(0, drawnAtFirst))
  }

  /** Nothing holds up the first frame, neither the posts further down nor the answer with the newest. */
  protected override async load() {
    if (this.lastKnown.length) await frameDrawn()
    if (!this.lastKnown.length) return super.load()
    this.changeItems(this.lastKnown)
    return this.refreshSilentlyFromStart()
  }

  /** Whoever pulls the list down wants the newest at its top. */
  override loadList(options: Parameters<FeedListController['loadList']>[0] = {}) {
    if (options.refresh && !options.silent) this.lastKnown = []
    return super.loadList(options)
  }

  protected override fetchPage(query: PageQuery) {
    // A silent refresh of a long list asks for all of it at once.
    const isFirstPage = query.currentPage === 1 && query.numPerPage === this.pagingState.pageSize
    return isFirstPage ? (takeFirstPosts() ?? fetchFirstPosts(query)) : super.fetchPage(query)
  }

  /** What is being read stays where it is, and the newest posts follow it. */
  protected override async afterLoad(page: Post[]) {
    const newest = new Map(page.map((post) => [post.id, post]))
    if (this.isInUse) this.putFirst(this.lastKnown.map((known) => newest.get(known.id) ?? known))
    this.lastKnown = []
  }

  override onUserLogout() {
    this.lastKnown = []
    super.onUserLogout()
  }
}
