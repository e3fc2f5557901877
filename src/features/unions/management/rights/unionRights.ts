import { list } from '@/data/records'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { UnionEquity } from '../../unionRecords'

const path = '/v2/unionsEquity'

/** All of them or none: those that couldn't be read would be missing from what is saved. */
export const fetchUnionRights = (unionId: string) =>
  apiPost(`${path}/list`, { data: { union_id: unionId }, read: list(UnionEquity).read })

/** These take the place of all that the union had. Also without an answer they may have. */
export const updateUnionRights = (unionId: string, unionsEquityList: UnionEquity[]) =>
  apiPost(`${path}/update`, { data: { id: unionId, unionsEquityList } }).finally(
    markActivitiesAndUnionsChanged,
  )
