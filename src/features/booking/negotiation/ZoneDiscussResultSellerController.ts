import { BaseController } from '@/framework/controllers/BaseController'
import { markPaidPagesStale } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import {
  ConferSide,
  ConferStatus,
  fetchConferConfirm,
  postConferRefund,
  type ZoneConferInfo,
} from './zoneConfer'

/** The result of a negotiation, for both parties. The holder accepts or cancels it. */
export class ZoneDiscussResultSellerController extends BaseController {
  confer: ZoneConferInfo | null = null
  private isDeciding = false

  protected override async load() {
    const confer = await fetchConferConfirm(this.page.text('orderNo'))
    this.confer = Object.values(ConferSide).includes(confer.userType ?? -1) ? confer : null
  }

  get isHolder() {
    return this.confer?.userType === ConferSide.holder
  }

  get canDecide() {
    return this.isHolder && this.confer?.conferStatus === ConferStatus.open
  }

  get statusText() {
    const status = this.confer?.conferStatus
    if (this.isHolder) return status === ConferStatus.agreed ? '已同意商议' : '已取消商议'
    if (status === ConferStatus.open) return '待对方确认'
    return status === ConferStatus.agreed ? '对方已同意商议' : '对方已取消商议'
  }

  /** Sets the status at once, so that the buttons disappear even if reloading fails. */
  async decide(agrees: boolean) {
    if (this.isDeciding) return
    this.isDeciding = true
    const orderNo = this.page.text('orderNo')
    const status = agrees ? ConferStatus.agreed : ConferStatus.cancelled
    try {
      await sendUnlessThere<unknown>(['negotiation', orderNo, agrees], {
        send: () => postConferRefund(agrees, orderNo),
        find: async () => (await fetchConferConfirm(orderNo)).conferStatus === status,
      })
      this.confer!.conferStatus = status
    } finally {
      // Also after a failure, because the negotiation may have been decided already.
      markPaidPagesStale()
      await this.loadAndMarkCompleted()
      this.isDeciding = false
    }
  }
}
