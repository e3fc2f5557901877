import { getStoredUserId } from '@/data/storedKeys'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { OrderType } from '@/features/orders/orderTypes'
import { offerUnpaidOrder } from '@/features/orders/placing/placeOrder'
import { reportError } from '@/framework/reportError'
import { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityInfo } from '../activityRequests'
import { signUp } from '../signUp'
import { signUpOffer } from './signUpOffer'

export class CourseDetailController extends RouteAwareController {
  activity = Activity.make()

  protected override async load() {
    const activityId = this.page.text('id')
    this.activity = await fetchActivityInfo(activityId)
    if (signUpOffer(this.activity, getStoredUserId()).isOpen) return
    const wanted = { orderType: OrderType.activity, things: [{ activityId }] }
    offerUnpaidOrder(wanted, this.page, { above: this.page }).catch(reportError)
  }

  /** Also a sign-up that has cost nothing takes places. */
  protected override watches(): Marker[] {
    return [...super.watches(), 'paidLists']
  }

  signUp() {
    return signUp(this.activity, { above: this.page })
  }
}
