import type { MediaGridItem } from '@/media/grids/mediaItems'
import { reportOf, resultIf, StaffFormController } from '../../forms/StaffFormController'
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

  protected override shipment(pictures: string) {
    return {
      thing: `result of order ${this.id}`,
      content: reportOf(this.entries.remark, pictures),
      send: () => this.post(pictures),
      look: () => (this.isRepair ? this.findRepaired() : this.findUpkeepDone()),
    }
  }

  private post(pictures: string) {
    const { remark } = this.entries
    if (this.repair)
      return finishRepairOrder({ ...repairBody(this.repair), liveRemark: remark, liveImg: pictures })
    const { assetId, endTime, startTime, id } = this.upkeep!
    return updateUpkeepOrder({ assetId, endTime, startTime, id, remark, filePath: pictures })
  }

  private async findRepaired() {
    const { state, liveRemark, liveImg } = await fetchRepairOrder(this.id)
    return resultIf((state ?? 0) > RepairState.inRepair, reportOf(liveRemark, liveImg))
  }

  private async findUpkeepDone() {
    const { state, remark, filePath } = await fetchUpkeepOrder(this.id)
    return resultIf(state === UpkeepState.done, reportOf(remark, filePath))
  }
}
