import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PageQuery } from '@/data/paging'
import { fetchHomePublicGroupChats, type GroupChat } from '../groupChats'

export class UserGroupListController extends PagedListController<GroupChat> {
  protected readonly key = 'groupId'

  protected override query() {
    return { ownerAccount: this.page.input.userId ?? null }
  }

  protected fetchPage(query: PageQuery) {
    return fetchHomePublicGroupChats(query)
  }

  protected override watches(): Marker[] {
    return ['groupChats']
  }
}
