import { changedAt } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PendingOrder } from './pendingOrders'
import { openPendingOrder } from './routes'
import { MaintenanceType } from './taskKinds'

/** Tasks that wait, page by page. */
export abstract class PendingOrderList extends PagedListController<PendingOrder> {
  protected readonly key = 'id'

  /**
   * Opens a task. Once the user has done it, it is gone, however far down it stood; a patrol goes on for as long as
   * it has points.
   */
  async open(task: PendingOrder) {
    const before = changedAt.maintenanceTasks
    await openPendingOrder(task)
    const isDone = changedAt.maintenanceTasks !== before && task.type !== MaintenanceType.patrol
    if (isDone) this.changeItems(this.items?.filter(({ id }) => id !== task.id) ?? [])
  }
}
