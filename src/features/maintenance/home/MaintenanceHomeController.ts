import type { PageQuery } from '@/data/paging'
import type { Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import type { GroupChatCardController } from '../chat/GroupChatCardController'
import { PendingOrderList } from '../PendingOrderList'
import { fetchMaintenanceProfile, type MaintenanceProfile } from '../maintenanceService'
import {
  fetchAcceptanceOrders,
  fetchPanelCounters,
  fetchWaitingOrders,
  MaintenanceCounters,
  type PendingOrder,
} from '../pendingOrders'

export class MaintenanceHomeController extends PendingOrderList {
  profile: MaintenanceProfile | null = null
  counters = MaintenanceCounters.make()
  acceptanceOrders: PendingOrder[] = []
  chat: GroupChatCardController | null = null

  override onInit() {
    this.pagingState.pageSize = 30
  }

  /** 0: worker; 1: administrator; otherwise super administrator. */
  get role() {
    return this.profile?.userRole ?? 0
  }

  protected override async beforeLoad(ask: Ask) {
    if (this.pagingState.page > 1) return true
    void this.chat?.loadAndMarkCompleted()
    // Shown together, because a later response would move the tasks.
    const [profile] = await Promise.all([
      ask(fetchMaintenanceProfile),
      this.loadCounters().catch(reportError),
      this.loadAcceptanceOrders().catch(reportError),
    ])
    this.profile = profile
    return true
  }

  /** Only workers have tasks of their own. */
  protected override async fetchPage(query: PageQuery) {
    return this.role ? [] : fetchWaitingOrders(query)
  }

  private async loadCounters() {
    this.counters = await this.askNewest('counters', fetchPanelCounters)
  }

  private async loadAcceptanceOrders() {
    this.acceptanceOrders = await this.askNewest('acceptance', fetchAcceptanceOrders)
  }

  get overdueCount() {
    const { timeoutInspection, timeoutMaintain, timeoutRepairOrder } = this.counters
    return (timeoutInspection ?? 0) + (timeoutMaintain ?? 0) + (timeoutRepairOrder ?? 0)
  }

  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }

  override onUserLogout() {
    super.onUserLogout()
    this.profile = null
    this.counters = MaintenanceCounters.make()
    this.acceptanceOrders = []
  }
}
