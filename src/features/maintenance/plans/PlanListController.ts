/*
 * Lists the yearly plans of one kind page by page. The page's `type` parameter decides both the
 * title and the request that `fetchPage` sends, so the two can't disagree.
 */
import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { MaintenanceType, parseMaintenanceType } from '../taskKinds'
import { fetchInspectionPlanPage, fetchUpkeepPlanPage, type MaintenancePlan } from './maintenancePlan'

export class PlanListController extends PagedListController<MaintenancePlan> {
  protected readonly key = 'id'

  get type() {
    return parseMaintenanceType(this.page.text('type'))
  }

  get title() {
    if (this.type === MaintenanceType.patrol) return '全年巡检计划'
    return this.type === MaintenanceType.upkeep ? '全年保养计划' : ''
  }

  protected override query() {
    return {}
  }

  /**
   * A kind without plans gives an empty page and sends no request.
   */
  protected async fetchPage(query: PageQuery) {
    if (this.type === MaintenanceType.patrol) return fetchInspectionPlanPage(query)
    return this.type === MaintenanceType.upkeep ? fetchUpkeepPlanPage(query) : []
  }
}
