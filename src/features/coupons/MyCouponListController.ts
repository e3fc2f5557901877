import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { MyCouponItem } from './couponRecords'
import { fetchMyCoupons } from './myCoupons'

export class MyCouponListController extends PagedListController<MyCouponItem> {
  protected readonly key = 'orderNo'
  count: number | null = null

  protected async fetchPage(query: PageQuery) {
    const page = await fetchMyCoupons(query)
    this.count = page.totalCount
    return page
  }
}
