import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode, WriteOffCode } from '@/shared/codes/writeOffCode'
import { CouponOrder } from './couponRecords'
import { fetchCouponOrder } from './myCoupons'

export class MyCouponDetailController extends BaseController {
  order = CouponOrder.make()
  code = WriteOffCode.make()

  get isUsable() {
    return this.code.status === 1
  }

  /** The page doesn't wait for the code, and shows without it when there is none to be had. */
  protected override async load() {
    const orderNo = this.page.text('orderNo')
    this.loadCode(orderNo).catch(reportError)
    this.order = await fetchCouponOrder(orderNo)
  }

  private async loadCode(orderNo: string) {
    this.code = await fetchWriteOffCode(orderNo)
  }
}
