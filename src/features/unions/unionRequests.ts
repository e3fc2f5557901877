/*
 * Fetches unions in pages or singly, and changes the user's membership. Joining and leaving share
 * `setMembership`, which can tell from the union's details whether an earlier request has already
 * taken effect.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { UnionInfo } from './unionRecords'

/**
 * Binds only the path, so the result is a function of the query, the form in which paged lists
 * take their requests.
 */
const pageOf = (path: string) => (query: PageQuery) =>
  apiPost(path, { data: query, openToGuests: true, read: pagedData(UnionInfo) })

export const fetchUnionsPage = pageOf('/v2/unions/page')
const fetchJoinedPage = pageOf('/v2/unions/joinPage')

/**
 * Asks for one page of 999 unions instead of paging; unions beyond that number would be missing
 * from the lists below.
 */
const all = (query: object) => ({ currentPage: 1, numPerPage: 999, query })

export const fetchOwnUnions = async (communityId: string) =>
  (await fetchJoinedPage(all({ communityId }))).list

export const fetchJoinedUnions = async (communityId: string) =>
  (await fetchJoinedPage(all({ communityId, containCreate: false }))).list

export const fetchCreatedUnions = async (communityId: string, createUserId: string) =>
  (await fetchUnionsPage(all({ communityId, createUserId }))).list

export const fetchUnionDetail = (id: string) =>
  apiPost('/v2/unions/detail', { data: { id }, openToGuests: true, read: existing(UnionInfo) })

const setMembership = (isMember: boolean, path: string) => (unionId: string) =>
  sendUnlessThere<unknown>(['membership', unionId, isMember], {
    send: () => apiPost(path, { data: { unionId }, removes: !isMember }),
    // Compares what the server has with what is wanted. After leaving, `unionsUser` is null, so
    // false equals the wanted false and the exit counts as done. A pending request to join also
    // fills `unionsUser`, so it counts as joined here.
    find: async () => !!(await fetchUnionDetail(unionId)).unionsUser === isMember,
  })

export const joinUnion = setMembership(true, '/v2/unionsUser/add')
export const exitUnion = setMembership(false, '/v2/unionsUser/exitUnions')
