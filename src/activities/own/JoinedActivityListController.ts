import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchJoinedActivityPage } from '../activityRequests'

/** As the server numbers them. */
export const joinedStates = [
  { label: '报名中', value: 2 },
  { label: '已结束', value: 9 },
]

/** What the user has signed up for. */
export class JoinedActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchJoinedActivityPage
  override filter = joinedStates[0].value

  protected override query() {
    return { activitySearchState: this.filter }
  }

  protected override watches(): Marker[] {
    return ['paidLists']
  }
}
