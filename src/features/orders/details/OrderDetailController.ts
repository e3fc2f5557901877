import { asking, RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchPayState } from '@/features/wallet/payments'
import { fetchWriteOffCode, type WriteOffCode } from '@/shared/codes/writeOffCode'
import * as actions from '../orderActions'
import { noteOrderChange, orderChangeSince } from '../orderChanges'
import { OrderStatus } from '../orderStatus'
import { openEvaluationPublish } from '@/features/reviews/routes'

export interface AnyOrder {
  id: string | null
  orderStatus: number | null
  orderNo?: string | null
  shopId?: string | null
}

export abstract class OrderDetailController<O extends AnyOrder = AnyOrder> extends RouteAwareController {
  abstract readonly orderType: number
  abstract order: O
  secondsLeft = 0
  /** In base64. */
  codes: string[] = []
  /** Number of codes in the first load, which get placeholders. */
  awaitedCodes = 0
  private hasCodeFailed = false

  protected abstract readonly fetchOrder: (key: string) => Promise<O>

  /** Includes changes since the last load. */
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

  get reviewedMerchantId() {
    return this.order.shopId ?? null
  }

  /** Orders for voluntary work have no payment, code or actions. */
  get isVoluntary() {
    return false
  }

  get mayRefund() {
    return true
  }

  protected get orderNoForRequests() {
    return this.page.text('orderNo')
  }

  protected async fetchSecondsLeft() {
    return (await fetchPayState(this.orderNoForRequests)).remainingTime ?? 0
  }

  protected get codeNumbers() {
    return [this.orderNoForRequests]
  }

  /** False for orders that are delivered. */
  protected get needsCodes() {
    return this.status === OrderStatus.usable || this.status === OrderStatus.partlyUsed
  }

  /** No code could be loaded. */
  get lacksCodes() {
    return this.hasCodeFailed && !this.codes.length && this.needsCodes
  }

  protected isUsable({ status }: WriteOffCode) {
    return status !== 0
  }

  protected override async load(ask: Ask) {
    const order = await this.fetchOrder(this.page.text('orderNo'))
    const isSame = order.orderStatus === this.status
    this.order = order
    // Updates the order in the list below.
    if (order.orderStatus !== null) noteOrderChange(this.orderNo, order.orderStatus)
    if (this.isVoluntary) return
    this.loadSecondsLeft(ask).catch(reportError)
    void this.loadCodes(ask, isSame)
  }

  private async loadSecondsLeft(ask: Ask) {
    if (this.status !== OrderStatus.awaitingPayment) return
    this.secondsLeft = await ask(() => this.fetchSecondsLeft())
  }

  /** Keeps old codes until all new ones have arrived, because a merchant may be scanning them. */
  private async loadCodes(ask: Ask, isSame: boolean) {
    const isFirst = !this.codes.length
    const codes: string[] = []
    // It isn't known yet which tickets of a partly used order still have a code.
    const expected = this.status === OrderStatus.usable ? this.codeNumbers.length : 1
    this.awaitedCodes = isFirst && this.needsCodes ? expected : 0
    this.hasCodeFailed = false
    let hasFailed = false
    for (const number of this.codeNumbers) {
      const code = await ask(() => fetchWriteOffCode(number)).catch(reportError)
      if (!code && !isFirst && isSame) return
      hasFailed ||= !code
      if (code?.code && this.isUsable(code)) codes.push(code.code)
      if (isFirst) this.codes = [...codes]
    }
    this.codes = codes
    this.awaitedCodes = 0
    this.hasCodeFailed = hasFailed
  }

  /** Without the order, so that the placeholders appear at once. */
  retryCodes() {
    void this.loadCodes(asking(this.signalOf('load')), true)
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
    await openEvaluationPublish(this.reviewedMerchantId, this.orderNo)
    if (this.page.isOpen) void this.loadAndMarkCompleted()
  }

  /** Reloads as well, because the order may have been paid in the last second. */
  expire() {
    this.secondsLeft = 0
    noteOrderChange(this.orderNo, OrderStatus.expired)
    void this.loadAndMarkCompleted()
  }

  /** A deleted order can't be loaded again. */
  protected override isStale() {
    return orderChangeSince(this.orderNo, this.loadedAt) !== 'deleted' && super.isStale()
  }

  private async hideCodesAfter(action: Promise<boolean>) {
    if (await action) this.codes = []
  }

  /** The page of goods orders is open to guests, so it doesn't close by itself. */
  override onUserLogout() {
    this.page.close()
  }
}
