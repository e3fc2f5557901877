import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PageQuery } from '@/data/paging'
import { searchUsers, type FollowUser } from './followRequests'

/** The users whose names hold a keyword. */
export class SearchUserResultController extends PagedListController<FollowUser> {
  protected readonly key = 'uid'
  keyword = ''

  protected override query() {
    return { nickName: this.keyword }
  }

  protected fetchPage(query: PageQuery) {
    return searchUsers(query)
  }

  search(keyword: string) {
    this.keyword = keyword
    return this.loadList({ refresh: true })
  }
}
