import Big from 'big.js'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { markPaymentTime } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { showErrorToast, showToast } from '@/framework/overlays/toasts'
import { quietly } from '@/net/requestDefaults'
import { withTwoDecimals } from '@/data/amounts'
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

/** The server's code for paying with a card of the user's. */
const walletCard = 4

/**
 * Has an order paid. Method, card and amount change together, once the server has worked the amount out: what is
 * marked is what is paid.
 */
export class PaymentController extends BaseController {
  payInfo = PayInfo.make()
  methods: PayMethod[] = []
  payType = 2
  chosenCard: PayCard | null = null

  /** What the server is working on. Until it has answered, nothing else is chosen or paid. */
  private asked: 'amount' | 'payment' | null = null
  private hasTried = false
  /** What the page showed from which the order comes; "" where there was none. */
  private agreed = ''
  private outside!: OutsidePayment

  private get orderNo() {
    return this.page.text('orderNo')
  }

  override onInit() {
    this.agreed = this.page.text('amount')
    this.outside = new OutsidePayment(this.page, () => this.finish())
  }

  override onClose() {
    this.outside.end()
  }

  protected override async load(ask: Ask) {
    const payInfo = await fetchPayState(this.orderNo)
    if (isPaid(payInfo)) return this.finish()
    if (payInfo.payAmount === null) throw new Error('what is due isn’t known')
    this.methods = await ask(() => fetchPayMethods(this.orderNo))
    this.payInfo = payInfo
    void this.confirmAmount(payInfo.payAmount)
    const [first] = this.methods
    if (!first) return
    this.payType = first.payMethod ?? 0
    this.chosenCard = first.cardVOList.find(({ checked }) => checked) ?? null
  }

  /** Nobody pays another amount than the one they have agreed to without being asked. */
  private async confirmAmount(due: Amount) {
    const { agreed } = this
    if (!agreed || Big(agreed).eq(due)) return
    this.agreed = String(due)
    const message = `下单时显示的是 ¥${withTwoDecimals(agreed)}`
    const question = `价格已变更为 ¥${withTwoDecimals(due)}`
    if (!(await showConfirmDialog(question, { message, confirmText: '继续支付' }))) this.abandonPayment()
  }

  /** A page that moves out can still be tapped. */
  private get isDeaf() {
    return this.asked !== null || !this.page.isOpen
  }

  private async ask<T>(what: 'amount' | 'payment', request: Promise<T>): Promise<T> {
    this.asked = what
    try {
      return await request
    } finally {
      this.asked = null
    }
  }

  /** A method with cards comes with the first one that can pay. */
  async choosePayMethod({ payMethod, cardVOList: cards }: PayMethod) {
    const isSettled = cards.some((card) => card === this.chosenCard)
    const isClosed = cards.length > 0 && cards.every(({ disabled }) => disabled)
    if (isSettled || isClosed) return
    await this.choose(payMethod ?? 0, cards.find(({ disabled }) => disabled === false) ?? null)
  }

  async chooseCard(card: PayCard) {
    if (!card.disabled) await this.choose(walletCard, card)
  }

  private async choose(payType: number, chosenCard: PayCard | null) {
    if (this.isDeaf) return
    const compute = computePayAmount(this.orderNo, payType, chosenCard?.walletId ?? null)
    const amounts = await this.ask('amount', compute)
    this.payInfo = { ...this.payInfo, ...amounts }
    this.payType = payType
    this.chosenCard = chosenCard
  }

  async pay() {
    if (this.isDeaf) return
    const { payType, chosenCard } = this
    const offersCards = this.methods.some(({ cardVOList }) => cardVOList.length)
    if (payType === walletCard && offersCards && !chosenCard) return showToast('请选择支付卡')

    if (this.hasTried && (await this.isPaidAfterAll())) return this.finish()
    if (!this.page.isOpen) return
    this.hasTried = true
    const { outside } = this
    switch (payType) {
      case 2:
      case 5:
        return outside.inMiniProgram(this.orderNo)
      case 3:
      case 8:
        return this.payOutside((link) => outside.behindAlipayLink(link))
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

  /** Another app goes on with what the server has prepared. */
  private async payOutside(open: (payInfo: unknown) => Promise<void>) {
    const payment = await this.ask('payment', this.request(this.payType))
    if (isPaid(payment)) return this.finish()
    if (this.page.isOpen) await open(payment.payInfo)
  }

  /** Without a response, or refused, the order may still be paid: by this request, or on another phone. */
  private async request(payType: number, card?: PayCard | null) {
    try {
      return await requestPayment(this.orderNo, payType, card)
    } catch (error) {
      // The reason of a refusal stays on the screen meanwhile.
      const showLoading = !(error instanceof ApiRefusal)
      const state = await quietly(() => fetchPayState(this.orderNo, { showLoading })).catch(() => null)
      if (state && isPaid(state)) return Payment.make({ payStatus: state.payStatus })
      if (error instanceof ApiFailure && showLoading) showErrorToast(error.reason)
      throw error
    }
  }

  /** The last attempt may have paid although nobody has heard of it. */
  private async isPaidAfterAll() {
    const state = fetchPayState(this.orderNo, { showLoading: true })
    return isPaid(await this.ask('payment', state))
  }

  private async payByCard(card: PayCard | null) {
    const payment = await this.ask('payment', this.request(walletCard, card))
    if (isPaid(payment)) this.finish()
    showToast(isPaid(payment) ? '支付成功' : '支付失败')
  }

  /** Leaves for good, whichever word of a payment comes first. */
  finish(nextRoute = this.page.text('nextRoute')) {
    if (!this.page.isOpen) return
    markPaymentTime()
    if (nextRoute) void this.page.replace(nextRoute)
    else this.page.close(true)
  }

  /** The user wants to go back. While a payment is under way nobody can say yet that nothing is paid. */
  async confirmLeaving() {
    if (this.asked === 'payment') return false
    const isPaid = this.hasTried && (await this.isPaidAfterAll().catch(() => null))
    const question =
      isPaid === null ? '暂时无法确认是否已支付，确定离开吗？' : '您还没有支付，确定放弃支付吗？'
    if (isPaid) this.finish()
    else if (await showConfirmDialog(question)) this.abandonPayment()
    return false
  }

  abandonPayment() {
    const isOnlyForSuccess = this.page.text('nextRouteOnlySuccess') === '1'
    this.finish(isOnlyForSuccess ? '' : undefined)
  }
}
