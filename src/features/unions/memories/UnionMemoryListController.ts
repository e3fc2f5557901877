import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchUnionMemoryGroups, type UnionMemoryGroup } from './unionMemories'

/** What a union has done, day by day. */
export class UnionMemoryListController extends PagedListController<UnionMemoryGroup> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchUnionMemoryGroups

  protected override query() {
    return { unionId: this.page.text('id') }
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
