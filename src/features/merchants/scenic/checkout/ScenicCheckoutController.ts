import Big from 'big.js'
import { CouponPicker } from '@/features/coupons/chooser/CouponPicker'
import { CouponBizType, type UsableCoupon } from '@/features/coupons/chooser/usableCoupons'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { pages } from '@/framework/navigation/pageStack'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import {
  dateOf,
  fetchTicketCalendar,
  fetchTicketInfo,
  SoldTicket,
  type TicketCalendarDay,
} from './ticketCalendar'

const createScenicOrder = (data: object) => apiPost('/v1/fun/order/createOrder', { data, showLoading: true })

export class ScenicCheckoutController extends CheckoutController {
  ticket = SoldTicket.make()
  calendar: TicketCalendarDay[] = []
  selectedDate: string | null = null
  count = 1
  remark = ''
  readonly coupons = new CouponPicker(CouponBizType.scenic)

  get day() {
    const day = this.calendar.find(({ serviceDate }) => serviceDate && serviceDate === this.selectedDate)
    return day?.calendarId ? day : null
  }

  get date() {
    return this.day && dateOf(this.day)
  }

  get maxCount() {
    const left = Math.max(this.day?.leftStock ?? 0, 0)
    const limit = this.ticket.perMaxNum ?? -1
    return limit < 0 ? left : Math.min(limit, left)
  }

  /** Null if nothing can be ordered. */
  get amount() {
    const { day, count } = this
    if (!count || !day || day.canBuy === false || day.price === null) return null
    return Big(day.price).times(count).toFixed()
  }

  get payableAmount() {
    return this.amount && this.coupons.payableOf(this.amount)
  }

  get isReady() {
    return this.amount !== null && !this.coupons.isComputing
  }

  protected override async load() {
    const id = this.page.text('id')
    this.lookForUnpaid({ orderType: OrderType.scenic, things: [{ ticketId: id }] })
    const [ticket, calendar] = await Promise.all([fetchTicketInfo(id), fetchTicketCalendar(id)])
    Object.assign(this, { ticket, calendar })
    const date = this.day ? this.selectedDate : (calendar.find(dateOf)?.serviceDate ?? null)
    this.selectDate(date, this.coupons.selected)
  }

  selectDate(date: string | null, keptCoupon?: UsableCoupon | null) {
    this.selectedDate = date
    this.setCount(Math.min(Math.max(this.count, 1), this.maxCount), keptCoupon)
  }

  setCount(count: number, keptCoupon?: UsableCoupon | null) {
    this.count = count
    const { funId } = this.ticket
    if (funId) void this.coupons.setProducts([funId], this.amount ?? 0, keptCoupon)
  }

  async submit() {
    if (!this.isReady) return
    const body = {
      calendarId: this.day!.calendarId,
      payMethod: 3,
      count: this.count,
      remarks: this.remark,
      ...this.coupons.orderFields,
    }
    const purchase = {
      orderType: OrderType.scenic,
      body,
      content: {
        ticketId: this.page.text('id'),
        serviceDate: this.selectedDate,
        count: this.count,
        remarks: this.remark,
      },
      amount: this.payableAmount!,
    }
    const order = await this.placeOrder(purchase, createScenicOrder)
    if (!this.page.isOpen) return
    const inPlaceOf = this.page
    if (order.isPay === false)
      void openPlacedOrder(order, { success: '购买成功', above: pages.routes[0], inPlaceOf })
    else void openPlacedOrder({ ...order, isPay: true }, { inPlaceOf })
  }
}
