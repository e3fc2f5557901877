import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchPayState } from '@/features/wallet/payments'
import { fetchWriteOffCode, type WriteOffCode } from '@/shared/codes/writeOffCode'
import * as actions from '../orderActions'
import { noteOrderChange, orderChangeSince } from '../orderChanges'
import { OrderStatus } from '../orderStatus'
import { openEvaluationPublish } from '@/features/reviews/routes'

/** What the orders of every kind have in common. */
export interface AnyOrder {
  id: string | null
  orderStatus: number | null
  orderNo?: string | null
  shopId?: string | null
}

/**
 * The page of one order. Each kind brings its record and its request, and says where it differs. Only the order
 * itself must load: without its countdown or its codes it shows all the same.
 */
export abstract class OrderDetailController<O extends AnyOrder = AnyOrder> extends RouteAwareController {
  abstract readonly orderType: number
  abstract order: O
  /** Until an order that awaits payment runs out. */
  secondsLeft = 0
  /** The pictures of the codes that can be used now. */
  codes: string[] = []
  /** So many are on their way for the first time: their room is kept. */
  awaitedCodes = 0

  protected abstract readonly fetchOrder: (key: string) => Promise<O>

  /** As the server has told it, or as the user has changed it since. */
  get status() {
    const change = orderChangeSince(this.orderNo, this.loadedAt)
    return typeof change === 'number' ? change : this.order.orderStatus
  }

  get orderNo() {
    return this.order.orderNo ?? null
  }

  get orderId() {
    return this.order.id
  }

  /** The merchant that a review is about. */
  get reviewTarget() {
    return this.order.shopId ?? null
  }

  /** An order for voluntary work has nothing to pay, to show or to undo. */
  get isVoluntary() {
    return false
  }

  get mayRefund() {
    return true
  }

  /** The number by which the server is asked for the time to pay and for the code. */
  protected get askedNumber() {
    return this.page.text('orderNo')
  }

  protected async fetchSecondsLeft() {
    return (await fetchPayState(this.askedNumber)).remainingTime ?? 0
  }

  /** An order has one code, unless its kind says otherwise. */
  protected get codeNumbers() {
    return [this.askedNumber]
  }

  protected isUsable({ status }: WriteOffCode) {
    return status !== 0
  }

  protected override async load(ask: Ask) {
    const order = await this.fetchOrder(this.page.text('orderNo'))
    this.order = order
    // The list below shows it as well.
    if (order.orderStatus !== null) noteOrderChange(this.orderNo, order.orderStatus)
    if (this.isVoluntary) return
    this.loadSecondsLeft(ask).catch(reportError)
    void this.loadCodes(ask)
  }

  private async loadSecondsLeft(ask: Ask) {
    if (this.status !== OrderStatus.awaitingPayment) return
    this.secondsLeft = await ask(() => this.fetchSecondsLeft())
  }

  /**
   * One after another, each shown as it comes; one that fails leaves out only itself. Codes that show already stay until
   * all new ones are there: a merchant may be scanning them.
   */
  private async loadCodes(ask: Ask) {
    const isFirst = !this.codes.length
    const codes: string[] = []
    this.awaitedCodes = isFirst && this.status === OrderStatus.usable ? this.codeNumbers.length : 0
    for (const number of this.codeNumbers) {
      const code = await ask(() => fetchWriteOffCode(number)).catch(reportError)
      if (code?.code && this.isUsable(code)) codes.push(code.code)
      if (isFirst) this.codes = [...codes]
    }
    this.codes = codes
    this.awaitedCodes = 0
  }

  cancel() {
    return this.hideCodesAfter(actions.cancelOrder(this))
  }

  refund() {
    return this.hideCodesAfter(actions.refundOrder(this))
  }

  async confirmReceipt() {
    const isDone = await actions.confirmReceipt(this.orderNo)
    if (isDone && this.page.isOpen) void this.review()
  }

  async delete() {
    const { page, orderNo } = this
    if (await actions.deleteOrder(orderNo)) page.close()
  }

  pay() {
    actions.openCashierForOrder(this.orderNo)
  }

  async review() {
    await openEvaluationPublish(this.reviewTarget, this.orderNo)
    if (this.page.isOpen) void this.loadAndMarkCompleted()
  }

  /** The order may have been paid in its last second: the server has the last word. */
  runOut() {
    this.secondsLeft = 0
    noteOrderChange(this.orderNo, OrderStatus.expired)
    void this.loadAndMarkCompleted()
  }

  /** Nobody asks for an order that was deleted. */
  protected override isStale() {
    return orderChangeSince(this.orderNo, this.loadedAt) !== 'deleted' && super.isStale()
  }

  /** They are out of use, although the answer that says so is still to come. */
  private async hideCodesAfter(action: Promise<boolean>) {
    if (await action) this.codes = []
  }

  /** The goods' page is open to guests; a former user's order is not. */
  override onUserLogout() {
    this.page.close()
  }
}
