import { apiGet } from '@/net/apiClient'
import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'

export const IdNameOption = record({ id: lenient(id), name: lenient(text) })
export type IdNameOption = RecordOf<typeof IdNameOption>

export const fetchCommunities = () =>
  apiGet('/v1/community/queryCommunityInfo', {
    openToGuests: true,
    read: readableItems(IdNameOption).read,
  })
