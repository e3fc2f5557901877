/*
 * Runs the cashier page: it loads the order's state and payment methods, prices each choice on the
 * server, and pays by card itself or through `OutsidePayment`. Success from any route ends in
 * `finish`, which acts only while the page is open. `pending` blocks taps during a request, and
 * `hasTriedToPay` makes later attempts and leaving ask the server first, so a lost response
 * doesn't lead to a second payment.
 */
import Big from 'big.js'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { markPaymentTime } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { showErrorToast, showToast } from '@/framework/overlays/toasts'
import { quietly } from '@/net/requestDefaults'
import { fixFloatError, withDecimal } from '@/data/amounts'
import type { Amount } from '@/data/records'
import {
  computePayAmount,
  fetchPayMethods,
  fetchPayState,
  isPaid,
  PayInfo,
  Payment,
  requestPayment,
  type PayCard,
  type PayMethod,
} from '../payments'
import { OutsidePayment } from './OutsidePayment'

const walletCard = 4

/** Method, card and amount change together, so the shown amount always belongs to the selected method. */
export class PaymentController extends BaseController {
  payInfo = PayInfo.make()
  methods: PayMethod[] = []
  payType = 2
  chosenCard: PayCard | null = null

  /**
   * Either value blocks taps, but only 'payment' blocks leaving.
   */
  private pending: 'amount' | 'payment' | null = null
  private hasTriedToPay = false
  /**
   * Empty if the page was opened without an amount. Then no price change is reported.
   */
  private shownAmount = ''
  private outside!: OutsidePayment

  private get orderNo() {
    return this.page.text('orderNo')
  }

  override onInit() {
    this.shownAmount = this.page.text('amount')
    this.outside = new OutsidePayment(this.page, () => this.finish())
  }

  override onClose() {
    // Without this a late WeChat reply would still reach the closed cashier.
    this.outside.end()
  }

  protected override async load(ask: Ask) {
    const payInfo = await fetchPayState(this.orderNo)
    if (isPaid(payInfo)) return this.finish()
    // Fails the loading, since nothing could be paid without a known amount.
    if (payInfo.payAmount === null) throw new Error('what is due isn’t known')
    this.methods = await ask(() => fetchPayMethods(this.orderNo))
    this.payInfo = payInfo
    // Not awaited, so the page finishes loading beneath the dialog.
    void this.confirmAmount(payInfo.payAmount)
    const [first] = this.methods
    if (!first) return
    this.payType = first.payMethod ?? 0
    this.chosenCard = first.cardVOList.find(({ checked }) => checked) ?? null
  }

  private async confirmAmount(payAmount: Amount) {
    if (!this.shownAmount) return
    // Both are rounded first, so 59.7 and 59.699999999999996 don't count as a rise.
    const [shown, due] = [this.shownAmount, payAmount].map((amount) => withDecimal(fixFloatError(amount)))
    if (Big(due).lte(shown)) return
    // Remembered before asking, so loading again doesn't repeat the question for the same price.
    this.shownAmount = due
    const message = `下单时显示的是 ¥${shown}`
    const question = `价格已变更为 ¥${due}`
    if (!(await showConfirmDialog(question, { message, confirmText: '继续支付' }))) this.abandonPayment()
  }

  /** A closed page still receives taps during its transition. */
  private get ignoresTaps() {
    return this.pending !== null || !this.page.isOpen
  }

  private async waitFor<T>(what: 'amount' | 'payment', request: Promise<T>): Promise<T> {
    this.pending = what
    try {
      return await request
    } finally {
      // Also cleared after a failure, or the page would ignore taps from then on.
      this.pending = null
    }
  }

  async choosePayMethod({ payMethod, cardVOList: cards }: PayMethod) {
    // Compares by identity, so it holds only for cards from the current `methods`. A method
    // without cards is never taken as chosen, and its price is fetched again.
    const isChosen = cards.some((card) => card === this.chosenCard)
    const isDisabled = cards.length > 0 && cards.every(({ disabled }) => disabled)
    if (isChosen || isDisabled) return
    // A card whose `disabled` is null isn't preselected, though `chooseCard` accepts it.
    await this.choose(payMethod ?? 0, cards.find(({ disabled }) => disabled === false) ?? null)
  }

  async chooseCard(card: PayCard) {
    if (!card.disabled) await this.choose(walletCard, card)
  }

  private async choose(payType: number, chosenCard: PayCard | null) {
    if (this.ignoresTaps) return
    const compute = computePayAmount(this.orderNo, payType, chosenCard?.walletId ?? null)
    const amounts = await this.waitFor('amount', compute)
    // Nothing is changed before the price arrives, so a failed request keeps the old method, card
    // and amount.
    this.payInfo = { ...this.payInfo, ...amounts }
    this.payType = payType
    this.chosenCard = chosenCard
  }

  async pay() {
    if (this.ignoresTaps) return
    const { payType, chosenCard } = this
    // If no method offers cards, type 4 is paid with a null card instead of being stopped here.
    const offersCards = this.methods.some(({ cardVOList }) => cardVOList.length)
    if (payType === walletCard && offersCards && !chosenCard) return showToast('请选择支付卡')

    if (this.hasTriedToPay && (await this.fetchIsPaid())) return this.finish()
    // A reply to an earlier attempt may have closed the page during the check.
    if (!this.page.isOpen) return
    // Set before the request, because even a failed one may have reached the server.
    this.hasTriedToPay = true
    const { outside } = this
    switch (payType) {
      case 2:
      case 5:
        return outside.inMiniProgram(this.orderNo)
      case 3:
      case 8:
        return this.payOutside((link) => outside.byAlipayLink(link))
      case walletCard:
        return this.payByCard(chosenCard)
      case 6:
        return this.payOutside((payInfo) => outside.inWeChat(payInfo))
      case 7:
        return this.payOutside((order) => outside.inAlipay(order))
      default:
        showToast('暂不支持该支付方式')
    }
  }

  private async payOutside(open: (payInfo: unknown) => Promise<void>) {
    const payment = await this.waitFor('payment', this.request(this.payType))
    if (isPaid(payment)) return this.finish()
    // The other app isn't opened for a cashier that closed during the request.
    if (this.page.isOpen) await open(payment.payInfo)
  }

  /** After a failure it checks the order's state: this request or another phone may have paid it. */
  private async request(payType: number, card?: PayCard | null) {
    try {
      return await requestPayment(this.orderNo, payType, card)
    } catch (error) {
      // The loading indicator would replace the toast with the reason of a refusal.
      const showLoading = !(error instanceof ApiRefusal)
      // A failed check becomes null, so the payment's own error is the one that is thrown.
      const state = await quietly(() => fetchPayState(this.orderNo, { showLoading })).catch(() => null)
      if (state && isPaid(state)) return Payment.make({ payStatus: state.payStatus })
      // `requestPayment` stays silent about a lost response, so its reason is shown here.
      if (error instanceof ApiFailure && showLoading) showErrorToast(error.reason)
      throw error
    }
  }

  /** For later attempts: the result of the last one may be lost. */
  private async fetchIsPaid() {
    const state = fetchPayState(this.orderNo, { showLoading: true })
    return isPaid(await this.waitFor('payment', state))
  }

  private async payByCard(card: PayCard | null) {
    const payment = await this.waitFor('payment', this.request(walletCard, card))
    if (isPaid(payment)) this.finish()
    showToast(isPaid(payment) ? '支付成功' : '支付失败')
  }

  /** Further calls do nothing, because a payment can be reported twice. */
  finish(nextRoute = this.page.text('nextRoute')) {
    if (!this.page.isOpen) return
    markPaymentTime()
    if (nextRoute) void this.page.replace(nextRoute)
    else this.page.close(true)
  }

  /** Does nothing during a payment, whose result is still unknown. */
  async confirmLeaving() {
    if (this.pending === 'payment') return false
    // False means unpaid or never tried, null that the check failed. Each gets its own question.
    const isPaid = this.hasTriedToPay && (await this.fetchIsPaid().catch(() => null))
    const question =
      isPaid === null ? '暂时无法确认是否已支付，确定离开吗？' : '您还没有支付，确定放弃支付吗？'
    if (isPaid) this.finish()
    else if (await showConfirmDialog(question)) this.abandonPayment()
    // False on every path, since `finish` does any closing itself.
    return false
  }

  abandonPayment() {
    const isOnlyForSuccess = this.page.text('nextRouteOnlySuccess') === '1'
    // The empty text keeps the default from applying, so the page closes instead of opening the
    // next route.
    this.finish(isOnlyForSuccess ? '' : undefined)
  }
}
