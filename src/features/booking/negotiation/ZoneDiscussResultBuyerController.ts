import { parseInteger } from '@/data/parsing'
import { showToast } from '@/framework/overlays/toasts'
import { HourBookingController } from '../order/HourBookingController'
import { wantedHours } from '../order/zoneOrders'
import { costOf, fetchConferInfo, type ZoneConferInfo } from './zoneConfer'

/** Orders the hours that the user takes over from the holder. */
export class ZoneDiscussResultBuyerController extends HourBookingController {
  confer: ZoneConferInfo | null = null
  hoursText = '1'

  protected override async load() {
    const confer = (this.confer = await fetchConferInfo(this.page.input))
    this.lookForUnpaid(
      wantedHours(confer.zoneId, this.page.text('date'), [confer.conferSession?.holdingTime]),
    )
  }

  get hours() {
    return parseInteger(this.hoursText) ?? 0
  }

  get amount() {
    return this.confer ? costOf(this.confer, this.hours) : 0
  }

  /** The holder keeps at least one hour. */
  get maxHours() {
    return Math.max((this.confer?.sessionHours ?? 1) - 1, 0)
  }

  setHours(text: string) {
    this.hoursText = text
    if (this.hours <= this.maxHours) return
    showToast(`最多只能占用${this.maxHours}小时`)
    this.hoursText = String(this.maxHours)
  }

  pay() {
    const { confer, page, hours, amount } = this
    return this.book(
      {
        zoneId: confer!.zoneId,
        currentDate: page.text('date'),
        confer_flag: 1,
        bookHours: hours,
        inOriginOrderNo: confer!.inOriginOrderNo,
        outOriginOrderNo: confer!.outOriginOrderNo,
        sessionIds: [page.text('sessionId')],
        dailyIds: [page.text('dailyId')],
        bookedDailyId: page.text('bookedDailyId'),
        amount,
      },
      [confer!.conferSession?.holdingTime],
    )
  }
}
