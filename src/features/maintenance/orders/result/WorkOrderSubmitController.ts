import type { MediaGridItem } from '@/media/grids/mediaItems'
import { StaffFormController } from '../../forms/StaffFormController'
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

/** What a worker has done about a repair or upkeep order. */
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

  protected override async fill() {
    if (this.isRepair) this.repair = await fetchRepairOrder(this.id)
    else this.upkeep = await fetchUpkeepOrder(this.id)
  }

  protected override post(pictures: string) {
    const { remark } = this.entries
    if (this.repair)
      return finishRepairOrder({ ...repairBody(this.repair), liveRemark: remark, liveImg: pictures })
    const { assetId, endTime, startTime, id } = this.upkeep!
    return updateUpkeepOrder({ assetId, endTime, startTime, id, remark, filePath: pictures })
  }

  protected override async hasArrived() {
    if (this.isRepair) return ((await fetchRepairOrder(this.id)).state ?? 0) > RepairState.inRepair
    return (await fetchUpkeepOrder(this.id)).state === UpkeepState.done
  }
}
