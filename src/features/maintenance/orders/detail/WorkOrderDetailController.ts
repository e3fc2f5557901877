import { getStoredUserId } from '@/data/storedKeys'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { showToast } from '@/net/overlay'
import { fetchMaintenanceProfile, isManager, urgePendingTask } from '../../maintenanceService'
import { StaffPageController } from '../../StaffPageController'
import { MaintenanceType, parseMaintenanceType } from '../../taskKinds'
import {
  acceptRepairOrder,
  fetchRepairOrder,
  fetchUpkeepOrder,
  rejectRepairOrder,
  repairBody,
  UpkeepState,
  type RepairOrder,
  type UpkeepOrder,
} from '../workOrders'
import { isToAccept, repairOffer, upkeepOffer } from './orderOffer'

/** A repair or upkeep order, and the one thing that the user can do about it now. */
export class WorkOrderDetailController extends StaffPageController {
  repair: RepairOrder | null = null
  upkeep: UpkeepOrder | null = null
  private isManager = false
  /** Stays for as long as the page is open. */
  rejectReason = ''
  isChecking = false
  /** An acceptance or rejection was sent, and nothing is known of what has become of it. */
  private isInDoubt = false

  get id() {
    return this.page.text('id')
  }

  get kind() {
    return parseMaintenanceType(this.page.text('type'))
  }

  protected override async load() {
    const [profile, repair, upkeep] = await Promise.all([
      fetchMaintenanceProfile(),
      this.kind === MaintenanceType.repair ? fetchRepairOrder(this.id) : null,
      this.kind === MaintenanceType.upkeep ? fetchUpkeepOrder(this.id) : null,
    ])
    Object.assign(this, { repair, upkeep, isManager: isManager(profile) })
  }

  get isToAccept() {
    return !!this.repair && isToAccept(this.repair, getStoredUserId())
  }

  get isOverdue() {
    return !!this.repair?.timeOut || this.upkeep?.state === UpkeepState.overdue
  }

  get offer() {
    if (this.repair) return repairOffer(this.repair, getStoredUserId(), this.isManager)
    if (this.upkeep) return upkeepOffer(this.upkeep, this.isManager)
  }

  async urge() {
    await urgePendingTask(this.id)
    showToast('已发送催工单消息')
  }

  accept() {
    return this.check(acceptRepairOrder)
  }

  reject() {
    return this.check(rejectRepairOrder)
  }

  /** After an answer that never came the order is read again first: the server may have heard it all the same. */
  private async check(send: typeof acceptRepairOrder) {
    if (this.isChecking) return
    this.isChecking = true
    try {
      if (this.isInDoubt) this.repair = await fetchRepairOrder(this.id)
      if (this.isToAccept) {
        this.isInDoubt = true
        await send({ ...repairBody(this.repair!), checkRemark: this.rejectReason, checkImg: '' })
      }
      this.isInDoubt = false
      markMaintenanceTasksChanged()
      await this.loadAndMarkCompleted()
    } finally {
      this.isChecking = false
    }
  }
}
