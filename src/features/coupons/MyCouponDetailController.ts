import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode, type WriteOffCode } from '@/shared/codes/writeOffCode'
import { CouponOrder, endedLabelOf } from './couponRecords'
import { fetchCouponOrder } from './myCoupons'

export class MyCouponDetailController extends BaseController {
  order = CouponOrder.make()
  code: WriteOffCode | null = null
  hasCodeFailed = false

  /** Known from the order before the code is loaded, so that the layout doesn't jump. */
  get isUsable() {
    return this.code ? this.code.status === 1 : !endedLabelOf(this.order)
  }

  protected override async load() {
    const orderNo = this.page.text('orderNo')
    void this.loadCode(orderNo)
    this.order = await fetchCouponOrder(orderNo)
  }

  private async loadCode(orderNo: string) {
    this.hasCodeFailed = false
    const code = await fetchWriteOffCode(orderNo).catch(reportError)
    if (code) this.code = code
    else this.hasCodeFailed = true
  }
}
