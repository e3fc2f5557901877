import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchPublishedActivityPage } from '../activityRequests'

export class CreatedActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchPublishedActivityPage

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
