import type { Amount } from '@/data/records'
import { BaseController } from '@/framework/controllers/BaseController'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { fetchParticipationPage, fetchTotalDuration, type VolunteerParticipation } from './participations'

export class VolunteerHomeController extends BaseController {
  participations: VolunteerParticipation[] = []
  hours: Amount | null = null
  private organisingLink: string | null = null

  protected override async load() {
    fetchTotalDuration().then((total) => {
      this.hours = total.totalDuration ?? 0
      this.organisingLink = total.activityLinkUrl
    }, reportError)
    this.participations = (await fetchParticipationPage({ currentPage: 1, numPerPage: 3 })).list
  }

  organise() {
    if (this.organisingLink === null) showToast('暂未开放')
    else void openAppLink(this.organisingLink)
  }
}
