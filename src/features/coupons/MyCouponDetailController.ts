import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode, WriteOffCode } from '@/shared/codes/writeOffCode'
import { CouponOrder, endingOf } from './couponRecords'
import { fetchCouponOrder } from './myCoupons'

export class MyCouponDetailController extends BaseController {
  order = CouponOrder.make()
  /** Nothing until it is known whether there is one. */
  code: WriteOffCode | null = null

  /** Its code can be shown; the room for it is kept while it is on its way. */
  get isUsable() {
    return this.code ? this.code.status === 1 : !endingOf(this.order)
  }

  /** The page doesn't wait for the code, and shows without it when there is none to be had. */
  protected override async load() {
    const orderNo = this.page.text('orderNo')
    void this.loadCode(orderNo)
    this.order = await fetchCouponOrder(orderNo)
  }

  private async loadCode(orderNo: string) {
    this.code = (await fetchWriteOffCode(orderNo).catch(reportError)) ?? WriteOffCode.make()
  }
}
