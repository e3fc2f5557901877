import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import type { MediaGridItem } from '@/media/grids/mediaItems'
import { reportOf, resultIf, StaffFormController } from '../../forms/StaffFormController'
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

const isRepaired = ({ state }: RepairOrder) => (state ?? 0) > RepairState.inRepair
const isOwn = ({ finishUserId }: RepairOrder) => finishUserId === getStoredUserId()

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

  /** What a colleague has done. Whoever has done a repair may describe it anew until it is accepted. */
  override get isReadOnly() {
    const { repair, upkeep } = this
    return repair ? isRepaired(repair) && !isOwn(repair) : upkeep?.state === UpkeepState.done
  }

  protected override async fill() {
    if (this.isRepair) this.repair = await fetchRepairOrder(this.id)
    else this.upkeep = await fetchUpkeepOrder(this.id)
    if (!this.isReadOnly) return
    const { repair, upkeep } = this
    this.entries.remark = (repair ? repair.liveRemark : upkeep!.remark) ?? ''
    this.entries.pictures = picturesOf(repair ? repair.liveImg : upkeep!.filePath)
  }

  protected override shipment(pictures: string) {
    return {
      thing: `result of order ${this.id}`,
      content: reportOf(this.entries.remark, pictures),
      send: () => this.post(pictures),
      look: () => (this.isRepair ? this.findRepaired() : this.findUpkeepDone()),
      change: () => this.post(pictures),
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
    const repair = await fetchRepairOrder(this.id)
    const { liveRemark, liveImg, finishUserId } = repair
    const found = resultIf(isRepaired(repair), reportOf(liveRemark, liveImg, finishUserId))
    if (!isOwn(repair)) return found
    return found.map((own) => ({ ...own, answer: null, says: `你刚才已经提交${quoted(liveRemark)}` }))
  }

  private async findUpkeepDone() {
    const { state, remark, filePath } = await fetchUpkeepOrder(this.id)
    return resultIf(state === UpkeepState.done, reportOf(remark, filePath))
  }
}
