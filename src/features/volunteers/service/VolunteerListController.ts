import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchParticipationPage, type VolunteerParticipation } from './participations'

export class VolunteerListController extends PagedListController<VolunteerParticipation> {
  protected readonly key = null
  /** Several participations can belong to one order. */
  override readonly keyOf = JSON.stringify
  protected readonly fetchPage = fetchParticipationPage
}
