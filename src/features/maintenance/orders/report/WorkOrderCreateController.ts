import { formatDate, formatServerTime } from '@/data/dates'
import { showDateTimeRangeSheet } from '@/framework/calendar/showDateTimeRangeSheet'
import { reportError } from '@/framework/reportError'
import type { MediaGridItem } from '@/media/grids/mediaItems'
import { showToast } from '@/framework/overlays/toasts'
import { fetchAssetInfo, type AssetInfo } from '../../assets/assetInfo'
import { Assignment } from '../../assignment/Assignment'
import { TeamType } from '../../assignment/teams'
import { chooseOne } from '../../forms/chooseOne'
import { loadedOnce } from '../../forms/loadedOnce'
import { StaffFormController } from '../../forms/StaffFormController'
import { saveRepairOrder } from '../workOrders'
import { fetchEmergencyLevels, fetchFaultTypes, type EmergencyLevel, type FaultType } from './faultChoices'

const hour = 60 * 60 * 1000
const pattern = 'yyyy-MM-dd HH:mm'

export class WorkOrderCreateController extends StaffFormController {
  readonly entries = {
    faultType: null as FaultType | null,
    urgency: null as EmergencyLevel | null,
    start: null as Date | null,
    end: null as Date | null,
    description: '',
    pictures: [] as MediaGridItem[],
    assignment: new Assignment(TeamType.repair),
  }
  protected override readonly success = '创建工单成功'
  protected override readonly doubt = '没有收到确认，工单可能已经创建'
  asset: AssetInfo | null = null
  private readonly faultTypes = loadedOnce(fetchFaultTypes)
  private readonly emergencyLevels = loadedOnce(fetchEmergencyLevels)

  /** The options load in the background. After a failure, their picker loads them again. */
  protected override async fill() {
    for (const load of [this.faultTypes, this.emergencyLevels, this.entries.assignment.loadTeams])
      load().catch(reportError)
    this.asset = await fetchAssetInfo(this.page.text('assetCode'))
  }

  async chooseFaultType() {
    const { entries } = this
    entries.faultType = await chooseOne(this.faultTypes, entries.faultType, ({ content }) => content)
  }

  async chooseUrgency() {
    const { entries } = this
    entries.urgency = await chooseOne(this.emergencyLevels, entries.urgency, ({ name }) => name)
  }

  async chooseStart() {
    const { entries } = this
    const [start] = (await showDateTimeRangeSheet({ single: true, start: entries.start })) ?? []
    if (!start) return
    if (entries.end && start >= entries.end) return showToast('开始时间不能晚于截止时间')
    entries.start = start
  }

  async chooseEnd() {
    const { entries } = this
    const proposed = entries.end ?? (entries.start && new Date(entries.start.getTime() + hour))
    const settings = { single: true, title: '请选择结束时间', start: proposed }
    const [end] = (await showDateTimeRangeSheet(settings)) ?? []
    if (!end) return
    if (entries.start && entries.start >= end) return showToast('截止时间不能早于开始时间')
    entries.end = end
  }

  get times() {
    const { start, end } = this.entries
    return { start: start && formatDate(start, pattern), end: end && formatDate(end, pattern) }
  }

  protected override submission(pictures: string) {
    const { faultType, urgency, start, end, description, assignment } = this.entries
    const order = {
      assetId: this.asset?.id ?? null,
      faultTypeId: faultType?.id ?? null,
      urgency: urgency?.id ?? null,
      remark: description,
      filePath: pictures,
      appointTime: start && formatServerTime(start, pattern),
      appointEndTime: end && formatServerTime(end, pattern),
      ...assignment.body,
    }
    return { send: () => saveRepairOrder(order) }
  }
}
