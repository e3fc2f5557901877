import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Marker } from '@/framework/controllers/dataChanged'
import type { PageQuery } from '@/data/paging'
import { searchGroupChats, type GroupChat } from '../groupChats'

export class GroupSearchController extends PagedListController<GroupChat> {
  protected readonly key = 'groupId'
  override filter = ''

  protected override query() {
    return { name: this.filter }
  }

  protected async fetchPage(query: PageQuery) {
    return this.filter ? searchGroupChats(query) : []
  }

  protected override watches(): Marker[] {
    return ['groupChats']
  }
}
