import { changedAt } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PendingOrder } from './pendingOrders'
import { openPendingOrder } from './routes'
import { MaintenanceType } from './taskKinds'

export abstract class PendingOrderList extends PagedListController<PendingOrder> {
  protected readonly key = 'id'

  /** A finished task leaves the list, but a patrol stays, because it has several points. */
  async open(task: PendingOrder) {
    const before = changedAt.maintenanceTasks
    await openPendingOrder(task)
    const isDone = changedAt.maintenanceTasks !== before && task.type !== MaintenanceType.patrol
    if (!isDone) return
    this.changeItems(this.items?.filter(({ id }) => id !== task.id) ?? [])
    // The task returns if its result has been rejected meanwhile.
    void this.refreshSilentlyFromStart()
  }
}
