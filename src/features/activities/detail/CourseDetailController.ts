import { RouteAwareController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityInfo } from '../activityRequests'
import { signUp } from '../signUp'

export class CourseDetailController extends RouteAwareController {
  activity = Activity.make()

  protected override async load() {
    this.activity = await fetchActivityInfo(this.page.text('id'))
  }

  /** Also a sign-up that has cost nothing takes places. */
  protected override watches(): Marker[] {
    return [...super.watches(), 'paidLists']
  }

  signUp() {
    return signUp(this.activity, { above: this.page })
  }
}
