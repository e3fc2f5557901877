import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PageQuery } from '@/data/paging'
import { searchUsers, type FollowUser } from './followRequests'

export class SearchUserResultController extends PagedListController<FollowUser> {
  protected readonly key = 'uid'
  override filter = ''

  protected override query() {
    return { nickName: this.filter }
  }

  protected fetchPage(query: PageQuery) {
    return searchUsers(query)
  }
}
