import { PagedListController } from '@/framework/controllers/PagedListController'
import type { MyCouponItem } from './couponRecords'
import { fetchMyCoupons } from './myCoupons'

export class MyCouponListController extends PagedListController<MyCouponItem> {
  protected readonly key = 'orderNo'
  /** How many coupons the user has in all; null until the first answer. */
  count: number | null = null

  protected async fetchPage() {
    const page = await fetchMyCoupons(this.pageQuery, this.signal)
    this.count = page.totalCount
    return page.list
  }
}
