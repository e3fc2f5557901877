import { lenientAuthorship } from '@/data/authorship'
import { apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { lenient, readOnly, record, text, truth, whole, type RecordOf } from '@/data/records'

export const FollowUser = record({
  ...lenientAuthorship,
  activityCount: lenient(whole),
  /** Id of the followed user. */
  fUid: lenient(text),
  /** Number of followers. */
  followCount: lenient(whole),
  id: lenient(text),
  relation: lenient(whole),
  showAvatarUrl: lenient(text),
  showNickName: lenient(text),
  statusCount: lenient(whole),
  /** Id of the follower or, in search results, of the found user. */
  uid: lenient(text),
  isInGroup: readOnly(lenient(truth)),
})
export type FollowUser = RecordOf<typeof FollowUser>

const fetchUsers = (path: string) => (query: PageQuery) =>
  apiPost(path, { data: query, read: pagedData(FollowUser) })

export const fetchMyFollowPage = fetchUsers('/v2/feed/friend/myFollowPage')
/** Followers of the user. */
export const fetchMyFriendPage = fetchUsers('/v2/feed/friend/myFriendPage')
export const searchUsers = fetchUsers('/v2/feed/friend/searchFriendPage')

export const setFollow = (userId: string, follows: boolean) =>
  apiPost('/v2/user/follow', {
    data: { uid: userId, type: follows ? 1 : 0, secretKey: '' },
    repeatable: true,
  })
