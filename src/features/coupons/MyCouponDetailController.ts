import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode, WriteOffCode } from '@/shared/codes/writeOffCode'
import { CouponOrder, endedLabelOf } from './couponRecords'
import { fetchCouponOrder } from './myCoupons'

export class MyCouponDetailController extends BaseController {
  order = CouponOrder.make()
  /** Null while it loads; an empty record if there is none. */
  code: WriteOffCode | null = null

  /** True while the code loads, so that the layout doesn't jump. */
  get isUsable() {
    return this.code ? this.code.status === 1 : !endedLabelOf(this.order)
  }

  protected override async load() {
    const orderNo = this.page.text('orderNo')
    void this.loadCode(orderNo)
    this.order = await fetchCouponOrder(orderNo)
  }

  private async loadCode(orderNo: string) {
    this.code = (await fetchWriteOffCode(orderNo).catch(reportError)) ?? WriteOffCode.make()
  }
}
