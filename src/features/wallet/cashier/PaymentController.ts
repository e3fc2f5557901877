import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { markPaymentTime } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { ApiRefusal } from '@/net/apiErrors'
import { showToast } from '@/net/overlay'
import { asT, text } from '@/data/records'
import {
  computePayAmount,
  fetchPayMethods,
  fetchPayState,
  PayInfo,
  requestPayment,
  type PayCard,
  type PayMethod,
} from '../payments'
import { OutsidePayment } from './OutsidePayment'

/** The server's codes for the ways to pay. */
const miniProgram = [2, 5]
const alipayLink = [3, 8]
const walletCard = 4
const weChatApp = 6
const alipayApp = 7

/**
 * Has an order paid. Method, card and amount change together, once the server has worked the amount out: what is
 * marked is what is paid.
 */
export class PaymentController extends BaseController {
  payInfo = PayInfo.make()
  methods: PayMethod[] = []
  payType = miniProgram[0]
  chosenCard: PayCard | null = null

  /** What the server is working on. Until it has answered, nothing else is chosen or paid. */
  private asked: 'amount' | 'payment' | null = null
  private hasTried = false
  private outside!: OutsidePayment

  private get orderNo() {
    return this.page.text('orderNo')
  }

  override onInit() {
    this.outside = new OutsidePayment(this.page, () => this.finish())
  }

  override onClose() {
    this.outside.end()
  }

  protected override async load(ask: Ask) {
    const payInfo = await fetchPayState(this.orderNo)
    if (payInfo.payStatus === 1) return this.finish()
    if (payInfo.payAmount === null) throw new Error('what is due isn’t known')
    this.methods = await ask(() => fetchPayMethods(this.orderNo))
    this.payInfo = payInfo
    const [first] = this.methods
    if (!first) return
    this.payType = first.payMethod ?? 0
    this.chosenCard = first.cardVOList.find(({ checked }) => checked) ?? null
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

    if (miniProgram.includes(payType)) return this.outside.inMiniProgram(this.orderNo)
    if (payType === walletCard) return this.payByCard(chosenCard)
    if (![...alipayLink, weChatApp, alipayApp].includes(payType)) return
    const { payInfo } = await this.request(payType)
    if (!this.page.isOpen) return
    if (payType === weChatApp) return this.outside.inWeChat(payInfo)
    const order = asT(text, payInfo)
    if (!order) return showToast('支付失败')
    return payType === alipayApp ? this.outside.inAlipay(order) : this.outside.behindAlipayLink(order)
  }

  /** An order that is refused may have been paid on another phone, or by an attempt whose answer was lost. */
  private async request(payType: number, card?: PayCard | null) {
    try {
      return await this.ask('payment', requestPayment(this.orderNo, payType, card))
    } catch (error) {
      const state = error instanceof ApiRefusal && (await fetchPayState(this.orderNo).catch(() => null))
      if (state && state.payStatus === 1) this.finish()
      throw error
    }
  }

  /** The last attempt may have paid although nobody has heard of it. */
  private async isPaidAfterAll() {
    const state = fetchPayState(this.orderNo, { showLoading: true })
    return (await this.ask('payment', state)).payStatus === 1
  }

  private async payByCard(card: PayCard | null) {
    const isPaid = (await this.request(walletCard, card)).payStatus === 1
    if (isPaid) this.finish()
    showToast(isPaid ? '支付成功' : '支付失败')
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
