/*
 * Lists the activities a post can be linked to, with a filter that switches between joined and
 * published ones and searches both by name.
 */
import { fetchJoinedActivityPage, fetchPublishedActivityPage } from '@/features/activities/activityRequests'
import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Activity } from '@/shared/activities/activityRecords'

const allStates = -1

export class RelatedActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  override filter = { arePublished: false, keyword: '' }

  protected override query() {
    const { arePublished, keyword: activityName } = this.filter
    // Joined activities are requested with an explicit state. The request for published ones has
    // no such field, so switching the filter changes both the query and the endpoint.
    return arePublished ? { activityName } : { activitySearchState: allStates, activityName }
  }

  protected fetchPage(query: PageQuery) {
    return (this.filter.arePublished ? fetchPublishedActivityPage : fetchJoinedActivityPage)(query)
  }
}
