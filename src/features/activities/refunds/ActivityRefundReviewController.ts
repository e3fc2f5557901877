import { PagedListController } from '@/framework/controllers/PagedListController'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { OrderStatus } from '@/features/orders/orderStatus'
import type { ActivityParticipant } from '@/shared/activities/activityRecords'
import { auditActivityRefund, fetchActivityParticipants, type Decision } from './refundRequests'

export class ActivityRefundReviewController extends PagedListController<ActivityParticipant> {
  protected readonly key = 'orderNo'
  protected readonly fetchPage = fetchActivityParticipants
  /** The server may return these orders as undecided for a while. */
  private readonly decided = new Set<string | null>()

  protected override query() {
    const { refunding, refunded } = OrderStatus
    return { activityId: this.page.text('id'), orderStatusArr: [refunding, refunded] }
  }

  awaitsDecision({ orderNo, orderStatus }: ActivityParticipant) {
    return orderStatus === OrderStatus.refunding && !this.decided.has(orderNo)
  }

  private async isDecided(orderNo: string | null) {
    const query = { activityId: this.page.text('id'), orderStatusArr: [OrderStatus.refunding] }
    const { list } = await fetchActivityParticipants({ currentPage: 1, numPerPage: 999, query })
    return !list.some((participant) => participant.orderNo === orderNo)
  }

  async audit({ orderNo }: ActivityParticipant, decision: Decision) {
    try {
      await sendUnlessThere<unknown>(['refund decision', orderNo, decision], {
        send: () => auditActivityRefund(orderNo ?? '', decision),
        find: () => this.isDecided(orderNo),
      })
      this.decided.add(orderNo)
    } finally {
      // Also after a failure, because the request may have arrived.
      void this.refreshSilentlyFromStart()
    }
  }
}
