import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchParticipationPage, type VolunteerParticipation } from './participations'

export class VolunteerListController extends PagedListController<VolunteerParticipation> {
  protected readonly key = null
  protected readonly fetchPage = fetchParticipationPage
}
