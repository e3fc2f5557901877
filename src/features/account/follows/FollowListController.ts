import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { isFollowing, relationTo } from './followRelation'
import { fetchMyFollowPage, fetchMyFriendPage, type FollowUser } from './followRequests'

/** Whom the user follows, or who follows the user. */
export class FollowListController extends PagedListController<FollowUser> {
  protected readonly key = 'id'

  get isOfFollows() {
    return this.page.text('type') === '0'
  }

  protected fetchPage(query: PageQuery) {
    return this.isOfFollows ? fetchMyFollowPage(query) : fetchMyFriendPage(query)
  }

  /** The other user of a row. */
  userIdOf(row: FollowUser) {
    return (this.isOfFollows ? row.fUid : row.uid) ?? ''
  }

  /** Whoever is no longer followed leaves the list of follows, wherever that was decided. */
  dropUnfollowed() {
    if (!this.isOfFollows || !this.items) return
    // Who stands here is followed, also where the server doesn't say so.
    const isFollowed = (row: FollowUser) => isFollowing(relationTo(this.userIdOf(row), row.relation ?? 1))
    this.changeItems(this.items.filter(isFollowed))
  }

  override onPageVisibleAgain() {
    this.dropUnfollowed()
  }
}
