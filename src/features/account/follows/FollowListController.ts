import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { isFollowing, relationTo } from './followRelation'
import { fetchMyFollowPage, fetchMyFriendPage, type FollowUser } from './followRequests'

export class FollowListController extends PagedListController<FollowUser> {
  protected readonly key = 'id'

  get isOfFollows() {
    return this.page.text('type') === '0'
  }

  protected fetchPage(query: PageQuery) {
    return this.isOfFollows ? fetchMyFollowPage(query) : fetchMyFriendPage(query)
  }

  userIdOf(row: FollowUser) {
    return (this.isOfFollows ? row.fUid : row.uid) ?? ''
  }

  dropUnfollowed() {
    if (!this.isOfFollows || !this.items) return
    // The server may omit the relation of followed users.
    const isFollowed = (row: FollowUser) => isFollowing(relationTo(this.userIdOf(row), row.relation ?? 1))
    this.changeItems(this.items.filter(isFollowed))
  }

  override onPageVisibleAgain() {
    this.dropUnfollowed()
  }
}
