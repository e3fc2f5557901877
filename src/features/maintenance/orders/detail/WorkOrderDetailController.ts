import { getStoredUserId } from '@/data/storedKeys'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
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
import { isToAccept, repairButton, upkeepButton } from './orderButton'

export class WorkOrderDetailController extends StaffPageController {
  repair: RepairOrder | null = null
  upkeep: UpkeepOrder | null = null
  private isManager = false
  /** Kept until the page closes. */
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

  get button() {
    if (this.repair) return repairButton(this.repair, getStoredUserId(), this.isManager)
    if (this.upkeep) return upkeepButton(this.upkeep, this.isManager)
  }

  async urge() {
    await urgePendingTask(this.id)
    showToast('已发送催工单消息')
  }

  accept() {
    return this.check(true)
  }

  reject() {
    return this.check(false)
  }

  /** Reloads even after a failure, because the order may have changed. */
  private async check(isGood: boolean) {
    if (this.isChecking || !this.isToAccept) return
    this.isChecking = true
    const { id, rejectReason } = this
    const repair = this.repair!
    const send = isGood ? acceptRepairOrder : rejectRepairOrder
    try {
      await sendUnlessThere<unknown>(['check', id, repair.state], {
        send: () => send({ ...repairBody(repair), checkRemark: rejectReason, checkImg: '' }),
        async find() {
          const { state } = await fetchRepairOrder(id)
          if (state === repair.state) return
          if (isGood !== (state !== RepairState.inRepair)) showToast('工单已有验收结果，请核对')
          return true
        },
      })
    } finally {
      markMaintenanceTasksChanged()
      await this.loadAndMarkCompleted()
      this.isChecking = false
    }
  }
}
