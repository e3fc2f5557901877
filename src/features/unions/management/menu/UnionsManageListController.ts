/*
 * Loads the details of the union that the page's `unionId` names, starting from an empty record
 * until they arrive. It watches the marker that edits of rights and memories set, so the details
 * can follow such changes.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { UnionInfo } from '../../unionRecords'
import { fetchUnionDetail } from '../../unionRequests'

export class UnionsManageListController extends BaseController {
  union = UnionInfo.make()

  get unionId() {
    return this.page.text('unionId')
  }

  protected override async load() {
    this.union = await fetchUnionDetail(this.unionId)
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
