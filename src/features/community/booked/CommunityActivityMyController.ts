import type { Ask } from '@/framework/controllers/BaseController'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'
import { each, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { findCommunity } from '@/shared/community/findCommunity'

const BookedActivity = record(
  each(lenient(text), 'activityImg', 'activityName', 'holdingTime', 'orderNo', 'sessionStatusName'),
)
export type BookedActivity = RecordOf<typeof BookedActivity>

const fetchBookedActivitiesOfCommunity = (communityId: string, businessType: string) =>
  apiPost('/v2/activity/order/queryBookedOrderFromCommunity', {
    data: { communityId, businessType: businessType || null },
    read: readableItems(BookedActivity).read,
  })

/** The server returns all bookings at once. */
export class CommunityActivityMyController extends RouteAwarePagedListController<BookedActivity> {
  protected readonly key = 'orderNo'

  protected override async beforeLoad(ask: Ask) {
    await ask(findCommunity)
    return true
  }

  protected fetchPage() {
    return fetchBookedActivitiesOfCommunity(currentCommunity.id, this.page.text('businessType'))
  }
}
