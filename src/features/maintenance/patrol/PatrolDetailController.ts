import { openAppLink } from '@/framework/navigation/openAppLink'
import { resolveQrRoute, scanQrCode } from '@/media/scanning/scanning'
import { showToast } from '@/framework/overlays/toasts'
import { fetchMaintenanceProfile, isManager, urgePendingTask } from '../maintenanceService'
import { openPatrolPoint } from '../routes'
import { StaffPageController } from '../StaffPageController'
import type { InspectionMission, InspectionResult } from './patrolRecords'
import { fetchInspectionMission } from './patrolRequests'

const overdue = 4

export class PatrolDetailController extends StaffPageController {
  mission: InspectionMission | null = null
  isManager = false

  get id() {
    return this.page.text('id')
  }

  get isOverdue() {
    return this.mission?.execResult === overdue
  }

  protected override async load() {
    const [profile, mission] = await Promise.all([fetchMaintenanceProfile(), fetchInspectionMission(this.id)])
    Object.assign(this, { mission, isManager: isManager(profile) })
  }

  async urge() {
    await urgePendingTask(this.id)
    showToast('已发送催检消息')
  }

  openPoint({ state, pointNo }: InspectionResult) {
    return state === null ? this.scanPoint() : openPatrolPoint(pointNo ?? '', this.mission?.id ?? '')
  }

  async scanPoint() {
    const content = await scanQrCode()
    if (content !== null) await this.openScannedRoute(content)
  }

  /** Adds the patrol's id to the link, so that the result belongs to this patrol. */
  async openScannedRoute(content: string) {
    const link = await resolveQrRoute(content)
    if (!link) return showToast('无法识别二维码!')
    await openAppLink(withTask(link, this.mission?.id ?? ''))
  }
}

function withTask(link: string, taskId: string) {
  const [address, ...fragment] = link.split('#')
  const joint = address.includes('?') ? '&' : '?'
  return [`${address}${joint}taskId=${encodeURIComponent(taskId)}`, ...fragment].join('#')
}
