import { getStoredUserId } from '@/data/storedKeys'
import type { MediaGridItem } from '@/media/grids/mediaItems'
import { StaffFormController } from '../../forms/StaffFormController'
import { picturesOf } from '../../patrol/patrolRecords'
import { MaintenanceType, parseMaintenanceType } from '../../taskKinds'
import {
  fetchRepairOrder,
  fetchUpkeepOrder,
  finishRepairOrder,
  repairBody,
  RepairState,
  updateUpkeepOrder,
  UpkeepState,
  type RepairOrder,
  type UpkeepOrder,
} from '../workOrders'

export class WorkOrderSubmitController extends StaffFormController {
  readonly entries = { pictures: [] as MediaGridItem[], remark: '' }
  protected override readonly success = '已提交'
  repair: RepairOrder | null = null
  upkeep: UpkeepOrder | null = null

  get id() {
    return this.page.text('id')
  }

  get kind() {
    return parseMaintenanceType(this.page.text('type'))
  }

  get isRepair() {
    return this.kind === MaintenanceType.repair
  }

  override get done() {
    const { repair, upkeep } = this
    if (repair && (repair.state ?? 0) > RepairState.inRepair)
      return {
        ...{ remark: repair.liveRemark, pictures: repair.liveImg },
        ...{ userId: repair.finishUserId, userName: repair.finishUser },
      }
    if (upkeep?.state === UpkeepState.done)
      return {
        ...{ remark: upkeep.remark, pictures: upkeep.filePath },
        ...{ userId: upkeep.updateUserId, userName: upkeep.updateUserName },
      }
  }

  /** Workers can change their own result of a repair until the reporter has accepted it. */
  override get isReadOnly() {
    const isOwn = this.done?.userId === getStoredUserId()
    return !!this.done && !(isOwn && this.repair?.state === RepairState.forReporter)
  }

  protected override async fill() {
    if (this.isRepair) this.repair = await fetchRepairOrder(this.id)
    else this.upkeep = await fetchUpkeepOrder(this.id)
    if (!this.done || !this.isReadOnly) return
    this.entries.remark = this.done.remark ?? ''
    this.entries.pictures = picturesOf(this.done.pictures)
  }

  protected override submission(pictures: string) {
    return { send: () => this.post(pictures), report: { remark: this.entries.remark, pictures } }
  }

  private post(pictures: string) {
    const { remark } = this.entries
    if (this.repair)
      return finishRepairOrder({ ...repairBody(this.repair), liveRemark: remark, liveImg: pictures })
    const { assetId, endTime, startTime, id } = this.upkeep!
    return updateUpkeepOrder({ assetId, endTime, startTime, id, remark, filePath: pictures })
  }
}
