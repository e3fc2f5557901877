import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchJoinedActivityPage } from '../activityRequests'

const states = { 报名中: 2, 已结束: 9 }
type State = keyof typeof states

export class JoinedActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchJoinedActivityPage
  readonly filters = Object.keys(states) as State[]
  override filter: State = '报名中'

  protected override query() {
    return { activitySearchState: states[this.filter] }
  }

  protected override watches(): Marker[] {
    return ['paidLists']
  }
}
