import { lenientAuthorship } from '@/data/authorship'
import { amount, lenient, record, type RecordOf } from '@/data/records'
import { pagedData, type PageQuery } from '@/data/paging'
import { apiGet, apiPost } from '@/net/apiClient'
import { words } from '../volunteerFields'

/** An activity for the public good that the user takes or has taken part in. */
export const VolunteerParticipation = record({
  ...lenientAuthorship,
  businessName: words,
  businessSubName: words,
  endTime: words,
  businessId: words,
  /** The hours that it has brought. */
  serviceTime: lenient(amount),
  startTime: words,
  holdingTime: words,
  businessCoverImg: words,
  status: words,
  orderNo: words,
})
export type VolunteerParticipation = RecordOf<typeof VolunteerParticipation>

export const fetchParticipationPage = (query: PageQuery) =>
  apiPost('/v2/volunteer/participation/business/page', {
    data: { ...query, query: {} },
    read: pagedData(VolunteerParticipation),
  })

const TotalDuration = record({ totalDuration: lenient(amount), activityLinkUrl: words })

export const fetchTotalDuration = () =>
  apiGet('/v2/volunteer/participation/business/getTotalDuration', { read: TotalDuration })
