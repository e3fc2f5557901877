import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'
import { readableItems } from '@/data/records'
import { Activity } from '@/shared/activities/activityRecords'
import { currentCommunity } from '@/shared/community/currentCommunity'

const fetchBookedActivitiesOfCommunity = (communityId: string, businessType: string) =>
  apiPost('/v2/activity/order/queryBookedOrderFromCommunity', {
    data: { communityId, businessType: businessType || null },
    read: readableItems(Activity).read,
  })

/** What the user has booked in the current community, of one kind. It comes all at once. */
export class CommunityActivityMyController extends RouteAwarePagedListController<Activity> {
  protected readonly key = 'orderNo'

  protected fetchPage() {
    return fetchBookedActivitiesOfCommunity(currentCommunity.id, this.page.text('businessType'))
  }
}
