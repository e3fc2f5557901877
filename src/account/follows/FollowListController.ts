import { PagedListController } from '@/framework/controllers/PagedListController'
import { isFollowing, relationTo } from './followRelation'
import { fetchMyFollowPage, fetchMyFriendPage, type FollowUser } from './followRequests'

/** Whom the user follows, or who follows the user. */
export class FollowListController extends PagedListController<FollowUser> {
  get isOfFollows() {
    return this.page.text('type') === '0'
  }

  protected fetchPage() {
    const fetch = this.isOfFollows ? fetchMyFollowPage : fetchMyFriendPage
    return fetch(this.pageQuery, this.signal)
  }

  /** The other user of a row. */
  userIdOf(row: FollowUser) {
    return (this.isOfFollows ? row.fUid : row.uid) ?? ''
  }

  /** Whoever is no longer followed leaves the list of follows, wherever that was decided. */
  dropUnfollowed() {
    if (!this.isOfFollows || !this.items) return
    this.changeItems(this.items.filter((row) => isFollowing(relationTo(this.userIdOf(row), row.relation))))
  }

  override onPageVisibleAgain() {
    this.dropUnfollowed()
  }
}
