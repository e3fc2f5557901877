import type { ListPage, PageQuery } from '@/data/paging'
import { toDateTime } from '@/data/values'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { Delivery } from '@/net/Delivery'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchPublishedActivityPage } from './activityRequests'
import { saveActivity } from './saveActivity'

/** An activity as an editor sends it. */
export interface WrittenActivity {
  activityName: string
  startTime: string | number | null
}

const newest: PageQuery = { currentPage: 1, numPerPage: 20 }

/** Publishes what an editor has written once, however often that is tried. */
export class ActivityPublication {
  private readonly delivery = new Delivery()

  /** Gives the activity's id, if the server tells it. `fetchPage` is the list in which it would stand. */
  async send(
    activity: WrittenActivity,
    fetchPage: (query: PageQuery) => Promise<ListPage<Activity>> = fetchPublishedActivityPage,
  ) {
    const { id } = await this.delivery
      .once(
        async () => ({ id: await saveActivity(activity) }),
        async () => (await fetchPage(newest)).list.find(isSameAs(activity)),
      )
      // Without an answer it may have arrived all the same.
      .finally(markActivitiesAndUnionsChanged)
    return id
  }
}

const isSameAs =
  ({ activityName, startTime }: WrittenActivity) =>
  (activity: Activity) =>
    activity.activityName === activityName &&
    toDateTime(activity.startTime)?.getTime() === toDateTime(startTime)?.getTime()
