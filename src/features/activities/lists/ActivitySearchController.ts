import { formatDate } from '@/data/dates'
import type { Day } from '@/framework/calendar/calendarMonths'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityListPage } from '../activityRequests'

export class ActivitySearchController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchActivityListPage
  override filter = { activityName: '', queryDate: formatDate(new Date()) }

  protected override query() {
    return this.filter
  }

  search(activityName: string) {
    return this.choose({ ...this.filter, activityName })
  }

  chooseDay(queryDate: Day) {
    return this.choose({ ...this.filter, queryDate })
  }
}
