import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { ActivityParticipant } from '@/shared/activities/activityRecords'

export const fetchActivityParticipants = (query: PageQuery) =>
  apiPost('/v2/activity/order/usersByActivityId', {
    data: query,
    read: (list) => pagedData(ActivityParticipant)({ list }),
  })

export const Decision = { approve: 1, reject: 2 } as const
export type Decision = (typeof Decision)[keyof typeof Decision]

export const auditActivityRefund = (orderNo: string, checkState: Decision) =>
  apiPost('/v2/activity/order/refundApplyAudit', {
    data: { orderNo, checkState, checkRemark: '' },
    showLoading: true,
  })
