/*
 * Lists a union's memory groups in pages and watches the marker that saving or removing memories
 * sets.
 */
import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchUnionMemoryGroups, type UnionMemoryGroup } from './unionMemories'

export class UnionMemoryListController extends PagedListController<UnionMemoryGroup> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchUnionMemoryGroups

  protected override query() {
    // This page receives the union as `id`, while the request expects it as `unionId`.
    return { unionId: this.page.text('id') }
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
