/*
 * Lets the user choose a session, a ticket, a number of people and a coupon for an activity and
 * places the order. The choices build on each other: a session brings its tickets, and a ticket or
 * a new number of people has the coupons computed again. The amounts are getters, so they follow
 * from the current selection. A reload runs through the same steps but finds the earlier session
 * and ticket again by their ids.
 */
import Big from 'big.js'
import { CouponPicker } from '@/features/coupons/chooser/CouponPicker'
import { CouponBizType, type UsableCoupon } from '@/features/coupons/chooser/usableCoupons'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { Activity, isPublicWelfare } from '@/shared/activities/activityRecords'
import { fetchActivityInfo } from '../activityRequests'
import {
  fetchSessionsOfActivity,
  fetchTicketsOfSession,
  type ActivitySession,
  type ActivityTicket,
} from './sessionTickets'

const createActivityOrder = (data: object) =>
  apiPost('/v2/activity/order/createOrder', { data, showLoading: true })

/** Signs up for an activity. */
export class CourseCheckoutController extends CheckoutController {
  activity = Activity.make()
  sessions: ActivitySession[] = []
  selectedSession: ActivitySession | null = null
  tickets: ActivityTicket[] | null = null
  haveTicketsFailed = false
  selectedTicket: ActivityTicket | null = null
  peopleCount = 1
  readonly coupons = new CouponPicker(CouponBizType.activity)

  get isVoluntary() {
    return isPublicWelfare(this.activity)
  }

  get maxPeopleCount() {
    const { maxPeople, currentPeoples } = this.activity
    // A negative maximum means no limit. Otherwise these are the places left, but at least 1: 28
    // of 30 taken gives 2, and 30 of 30 gives 1.
    return (maxPeople ?? 0) < 0 ? 9999 : Math.max((maxPeople ?? 0) - (currentPeoples ?? 0), 1)
  }

  get orderTotal() {
    // Decimal arithmetic keeps 19.9 × 3 at "59.7". Without a ticket the total is "0".
    return Big(this.selectedTicket?.price ?? 0)
      .times(this.peopleCount)
      .toFixed()
  }

  /** In yuan, or in hours for voluntary work. */
  get amountToPay() {
    if (!this.selectedTicket || this.isVoluntary) return this.orderTotal
    return this.coupons.payableOf(this.orderTotal)
  }

  get isReady() {
    // Waits for the coupons, so that the amount can't change while the order is being placed.
    return !!this.selectedSession && !!this.selectedTicket && !this.coupons.isComputing
  }

  protected override async load() {
    const id = this.page.text('id')
    this.lookForUnpaid({ orderType: OrderType.activity, things: [{ activityId: id }] })
    const [activity, sessions] = await Promise.all([fetchActivityInfo(id), fetchSessionsOfActivity(id)])
    Object.assign(this, { activity, sessions })
    // Must follow the assignment, since the limit is read from the new activity. With 5 people
    // chosen and 3 places left, the number becomes 3.
    this.peopleCount = Math.min(this.peopleCount, this.maxPeopleCount)
    const chosen = this.selectedSession?.sessionId
    const session = sessions.find(({ sessionId }) => sessionId === chosen) ?? sessions[0]
    if (session) return this.showSession(session)
    this.selectedSession = this.tickets = null
    this.selectTicket(null)
  }

  async selectSession(session: ActivitySession) {
    // Choosing the shown session again does nothing, unless its tickets are missing. Then this is
    // the way to ask for them once more.
    if (session !== this.selectedSession || !this.tickets) await this.showSession(session)
  }

  private async showSession(session: ActivitySession) {
    // Compared by id, because a reload brings new objects. For the same session the old tickets
    // stay visible until the new ones arrive.
    if (session.sessionId !== this.selectedSession?.sessionId) {
      this.tickets = null
      this.selectTicket(null)
    }
    this.selectedSession = session
    this.haveTicketsFailed = false
    const request = () => fetchTicketsOfSession(session.sessionId ?? '')
    // Only the newest request counts, so a previous session's late tickets can't replace the
    // current ones.
    const tickets = await this.askNewest('tickets', request).catch((error) => {
      // If older tickets are still shown, a failed reload isn't presented as missing tickets.
      this.haveTicketsFailed = !this.tickets
      throw error
    })
    this.tickets = tickets
    const chosen = this.selectedTicket?.id
    // Falls back to the first ticket if the chosen one is gone, and to null if there are none.
    this.selectTicket(tickets.find(({ id }) => id === chosen) ?? tickets[0] ?? null)
  }

  selectTicket(ticket: ActivityTicket | null) {
    if (ticket === this.selectedTicket) return
    // Has to be determined before the selection is overwritten. A reloaded ticket with the same id
    // keeps its coupon, another one starts without.
    const isSame = ticket?.id === this.selectedTicket?.id
    // Only an inventory of exactly 0 means sold out. A missing one doesn't prevent the selection.
    this.selectedTicket = ticket?.inventory === 0 ? null : ticket
    this.loadCoupons(isSame ? this.coupons.selected : null)
  }

  setPeopleCount(count: number) {
    this.peopleCount = count
    // Passes no coupon to keep, because the selected one was computed for another total.
    this.loadCoupons()
  }

  private loadCoupons(kept?: UsableCoupon | null) {
    if (!this.selectedTicket || this.isVoluntary) return
    void this.coupons.setProducts([this.page.text('id')], this.orderTotal, kept)
  }

  async createOrder() {
    if (!this.isReady) return
    const content = {
      activityId: this.page.text('id'),
      sessionId: this.selectedSession!.sessionId,
      ticketId: this.selectedTicket!.id,
      peoples: this.peopleCount,
    }
    // `content` describes the sign-up without the coupon, which only the body carries. For
    // voluntary work the amount is 0, because the total is in hours, not money.
    const purchase = {
      orderType: OrderType.activity,
      body: { ...content, ...this.coupons.orderFields },
      content,
      amount: this.isVoluntary ? 0 : this.amountToPay,
    }
    const order = await this.placeOrder(purchase, createActivityOrder)
    // Reached only if the order was placed. A refusal rejects above and leaves this page open.
    void openPlacedOrder(order, { success: '支付成功', inPlaceOf: this.page })
  }
}
