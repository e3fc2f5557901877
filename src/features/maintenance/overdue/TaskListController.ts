import type { PageQuery } from '@/data/paging'
import type { Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { PendingOrderList } from '../PendingOrderList'
import { fetchMaintenanceProfile, isManager, type MaintenanceProfile } from '../maintenanceService'
import { fetchWaitingOrders, type PendingOrder } from '../pendingOrders'
import { MaintenanceType, parseMaintenanceType, workerActions } from '../taskKinds'

const managersTitles: Partial<Record<MaintenanceType, string>> = {
  [MaintenanceType.patrol]: '超时巡检任务',
  [MaintenanceType.repair]: '超时维修任务',
  [MaintenanceType.upkeep]: '超时保养任务',
}

/** Lists the overdue tasks, of one kind or of all. */
export class TaskListController extends PendingOrderList {
  private profile: MaintenanceProfile | null = null

  get kind() {
    return parseMaintenanceType(this.page.text('type'))
  }

  get title() {
    if (!this.profile) return ''
    return isManager(this.profile)
      ? (managersTitles[this.kind ?? MaintenanceType.correct] ?? '')
      : '超时待办任务'
  }

  protected override async beforeLoad(ask: Ask) {
    this.profile ??= await ask(fetchMaintenanceProfile)
    return true
  }

  protected override query() {
    return { timeout: true, type: this.kind === null ? null : String(this.kind) }
  }

  protected fetchPage(query: PageQuery) {
    return fetchWaitingOrders(query)
  }

  actionOf({ type }: PendingOrder) {
    const action = workerActions[type ?? -1] ?? ''
    if (!action || !this.profile || !isManager(this.profile)) return action
    return type === MaintenanceType.patrol ? '催检' : '催工单'
  }

  protected override watches(): Marker[] {
    return ['maintenanceTasks', 'absence']
  }

  override onUserLogout() {
    super.onUserLogout()
    this.profile = null
  }
}
