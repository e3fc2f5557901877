import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import type { UnionEquity } from '../../unionRecords'

/** A union as the server takes it; one that it knows has an id. */
export interface UnionJson {
  name: string
  communityId: string | null
  description: string
  icon: string | null
  licenseImg: string | null
  unionsEquityList: UnionEquity[]
  id?: string
}

const send = (action: string) => async (union: UnionJson) => {
  await apiPost(`/v2/unions/${action}`, { data: union })
  markActivitiesAndUnionsChanged()
}
export const saveUnion = send('save')
export const updateUnion = send('update')
