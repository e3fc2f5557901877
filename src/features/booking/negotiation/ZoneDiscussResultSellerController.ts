import { BaseController } from '@/framework/controllers/BaseController'
import { markPaidPagesStale } from '@/framework/controllers/dataChanged'
import { fetchConferConfirm, postConferRefund, type ZoneConferInfo } from './zoneConfer'

const Side = { holder: 0, taker: 1 }
const Status = { open: 0, agreed: 1, cancelled: 2 }

/** The result of a negotiation, for both parties. The holder accepts or cancels it. */
export class ZoneDiscussResultSellerController extends BaseController {
  confer: ZoneConferInfo | null = null
  private isDeciding = false

  protected override async load() {
    const confer = await fetchConferConfirm(this.page.text('orderNo'))
    this.confer = Object.values(Side).includes(confer.userType ?? -1) ? confer : null
  }

  get isHolder() {
    return this.confer?.userType === Side.holder
  }

  get canDecide() {
    return this.isHolder && this.confer?.conferStatus === Status.open
  }

  get statusText() {
    const status = this.confer?.conferStatus
    if (this.isHolder) return status === Status.agreed ? '已同意商议' : '已取消商议'
    if (status === Status.open) return '待对方确认'
    return status === Status.agreed ? '对方已同意商议' : '对方已取消商议'
  }

  /** Sets the status at once, so that the buttons disappear even if reloading fails. */
  async decide(agrees: boolean) {
    if (this.isDeciding) return
    this.isDeciding = true
    try {
      await postConferRefund(agrees, this.page.text('orderNo'))
      this.confer!.conferStatus = agrees ? Status.agreed : Status.cancelled
    } finally {
      // Also after a failure, because the negotiation may have been decided already.
      markPaidPagesStale()
      await this.loadAndMarkCompleted()
      this.isDeciding = false
    }
  }
}
