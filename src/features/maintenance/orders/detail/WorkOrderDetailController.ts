import { getStoredUserId } from '@/data/storedKeys'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { sendOnce } from '@/framework/sendOnce'
import { showToast } from '@/framework/overlays/toasts'
import { fetchMaintenanceProfile, isManager, urgePendingTask } from '../../maintenanceService'
import { StaffPageController } from '../../StaffPageController'
import { MaintenanceType, parseMaintenanceType } from '../../taskKinds'
import {
  acceptRepairOrder,
  fetchRepairOrder,
  fetchUpkeepOrder,
  rejectRepairOrder,
  repairBody,
  RepairState,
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
    return this.check('accepted', acceptRepairOrder)
  }

  reject() {
    return this.check(`rejected: ${this.rejectReason}`, rejectRepairOrder)
  }

  /** Also after a failure the order may be another one than the page shows. */
  private async check(verdict: string, send: typeof acceptRepairOrder) {
    if (this.isChecking || !this.isToAccept) return
    this.isChecking = true
    const { id, repair } = this
    try {
      await sendOnce({
        thing: `check of order ${id} in state ${repair!.state}`,
        content: verdict,
        isSingle: true,
        send: () => send({ ...repairBody(repair!), checkRemark: this.rejectReason, checkImg: '' }),
        look: () => this.findVerdict(),
      })
    } finally {
      markMaintenanceTasksChanged()
      await this.loadAndMarkCompleted()
      this.isChecking = false
    }
  }

  /** What has become of the order since it was to be accepted: it has gone on to the next state, or back into repair. */
  private async findVerdict() {
    const order = await fetchRepairOrder(this.id)
    if (isToAccept(order, getStoredUserId())) return []
    const isRejected = order.state === RepairState.inRepair
    const content = isRejected ? `rejected: ${order.checkRemark ?? ''}` : 'accepted'
    return [{ content, says: '工单已有验收结果，请核对' }]
  }
}
