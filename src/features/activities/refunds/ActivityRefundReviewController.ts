import { PagedListController } from '@/framework/controllers/PagedListController'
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

  async audit({ orderNo }: ActivityParticipant, decision: Decision) {
    try {
      await auditActivityRefund(orderNo ?? '', decision)
      this.decided.add(orderNo)
    } finally {
      // Also after a failure, because the request may have arrived.
      void this.refreshSilentlyFromStart()
    }
  }
}
