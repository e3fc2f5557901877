import { pagedData, type PageQuery } from '@/data/paging'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost, type CallOptions } from '@/net/apiClient'
import { UnionUser } from '../../unionRecords'

const path = '/v2/unionsUser'

/** The query is `{ unionId, status }`, with a `MembershipStatus`. */
export const fetchUnionMembersPage = (query: PageQuery, quiet?: boolean) =>
  apiPost(`${path}/managePage`, { data: query, read: pagedData(UnionUser), quiet })

export const Decision = { approve: '1', reject: '2' } as const
export type Decision = (typeof Decision)[keyof typeof Decision]

/** Reloads the lists even after a refusal, because another administrator may have been faster. */
const send = (action: string, data: object, options?: CallOptions) =>
  apiPost(`${path}/${action}`, { data, ...options }).finally(markActivitiesAndUnionsChanged)

export const auditUnionApplication = (unionId: string, { id }: UnionUser, status: Decision) =>
  send('audit', { unionId, id: id ?? '', status })

const change =
  (action: string, options: CallOptions) =>
  (unionId: string, { id, userId }: UnionUser) =>
    send(action, { unionId, id: id ?? '', userId: userId ?? '' }, options)
export const addUnionAdmin = change('addAdmin', { repeatable: true })
export const cancelUnionAdmin = change('cancelAdmin', { repeatable: true })
export const removeUnionMember = change('remove', { removes: true })
