import { getStoredUserId } from '@/data/storedKeys'
import type { Marker } from '@/framework/controllers/dataChanged'
import { OrderType } from '@/features/orders/orderTypes'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityInfo } from '../activityRequests'
import { signUp } from '../signUp'
import { signUpState } from './signUpState'

export class CourseDetailController extends CheckoutController {
  activity = Activity.make()

  protected override async load() {
    const activityId = this.page.text('id')
    this.activity = await fetchActivityInfo(activityId)
    if (signUpState(this.activity, getStoredUserId()).isOpen) return
    this.lookForUnpaid({ orderType: OrderType.activity, things: [{ activityId }], isUnique: true })
  }

  /** Free sign-ups also change the number of places left. */
  protected override watches(): Marker[] {
    return [...super.watches(), 'paidLists']
  }

  signUp() {
    return signUp(this.activity, this.page)
  }
}
