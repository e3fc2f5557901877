import { RouteAwareController } from '@/framework/controllers/BaseController'
import { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityInfo } from '../activityRequests'
import { signUp } from '../signUp'

export class CourseDetailController extends RouteAwareController {
  activity = Activity.make()

  protected override async load() {
    this.activity = await fetchActivityInfo(this.page.text('id'))
  }

  signUp() {
    return signUp(this.activity, { above: this.page })
  }
}
