import { pagedData, type PageQuery } from '@/data/paging'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { UnionUser } from '../../unionRecords'

const path = '/v2/unionsUser'

/** Those of a union with one `MembershipStatus`, as the query says: `{ unionId, status }`. */
export const fetchUnionMembersPage = (query: PageQuery, quiet?: boolean) =>
  apiPost(`${path}/managePage`, { data: query, read: pagedData(UnionUser), quiet })

/** What can be said to somebody who wants to join, as the platform numbers it. */
export const Decision = { approve: '1', reject: '2' } as const
export type Decision = (typeof Decision)[keyof typeof Decision]

export async function auditUnionApplication(unionId: string, { id }: UnionUser, status: Decision) {
  await apiPost(`${path}/audit`, { data: { unionId, id: id ?? '', status } })
  markActivitiesAndUnionsChanged()
}

const change =
  (action: string) =>
  async (unionId: string, { id, userId }: UnionUser) => {
    await apiPost(`${path}/${action}`, { data: { unionId, id: id ?? '', userId: userId ?? '' } })
    markActivitiesAndUnionsChanged()
  }
export const addUnionAdmin = change('addAdmin')
export const cancelUnionAdmin = change('cancelAdmin')
export const removeUnionMember = change('remove')
