import { PagedListController } from '@/framework/controllers/PagedListController'
import { pagingQueryJson } from '@/data/paging'
import { searchUsers, type FollowUser } from './followRequests'

/** The users whose names hold a keyword. */
export class SearchUserResultController extends PagedListController<FollowUser> {
  keyword = ''

  protected fetchPage() {
    return searchUsers(pagingQueryJson(this.pagingState, { nickName: this.keyword }), this.signal)
  }

  search(keyword: string) {
    this.keyword = keyword
    return this.loadList({ refresh: true })
  }

  /** Guests may search as well; only the relations are the user's own. */
  override onUserLogout() {
    super.onUserLogout()
    void this.loadAndMarkCompleted()
  }
}
