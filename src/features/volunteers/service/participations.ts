import { lenientAuthorship } from '@/data/authorship'
import { amount, each, lenient, record, text, type RecordOf } from '@/data/records'
import { pagedData, type PageQuery } from '@/data/paging'
import { apiGet, apiPost } from '@/net/apiClient'

export const VolunteerParticipation = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'businessCoverImg',
    'businessId',
    'businessName',
    'businessSubName',
    'endTime',
    'holdingTime',
    'orderNo',
    'startTime',
    'status',
  ),
  /** In hours. */
  serviceTime: lenient(amount),
})
export type VolunteerParticipation = RecordOf<typeof VolunteerParticipation>

export const fetchParticipationPage = (query: PageQuery) =>
  apiPost('/v2/volunteer/participation/business/page', {
    data: { ...query, query: {} },
    read: pagedData(VolunteerParticipation),
  })

const TotalDuration = record({ totalDuration: lenient(amount), activityLinkUrl: lenient(text) })

export const fetchTotalDuration = () =>
  apiGet('/v2/volunteer/participation/business/getTotalDuration', { read: TotalDuration })
