import { pagedData, type PageQuery } from '@/data/paging'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { UnionUser } from '../../unionRecords'

const path = '/v2/unionsUser'

/** The query is `{ unionId, status }`, with a `MembershipStatus`. */
export const fetchUnionMembersPage = (query: PageQuery, quiet?: boolean) =>
  apiPost(`${path}/managePage`, { data: query, read: pagedData(UnionUser), quiet })

export const Decision = { approve: '1', reject: '2' } as const
export type Decision = (typeof Decision)[keyof typeof Decision]

/** Reloads the lists even after a refusal, because another administrator may have been faster. */
const send = (action: string, data: object, removes = false) =>
  apiPost(`${path}/${action}`, { data, removes }).finally(markActivitiesAndUnionsChanged)

export const auditUnionApplication = (unionId: string, { id }: UnionUser, status: Decision) =>
  send('audit', { unionId, id: id ?? '', status })

const change =
  (action: string, removes?: boolean) =>
  (unionId: string, { id, userId }: UnionUser) =>
    send(action, { unionId, id: id ?? '', userId: userId ?? '' }, removes)
export const addUnionAdmin = change('addAdmin')
export const cancelUnionAdmin = change('cancelAdmin')
export const removeUnionMember = change('remove', true)
