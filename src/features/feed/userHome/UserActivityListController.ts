import { fetchActivityListPage } from '@/features/activities/activityRequests'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'

export class UserActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchActivityListPage
  userId = ''

  protected override query() {
    return { userId: this.userId }
  }
}
