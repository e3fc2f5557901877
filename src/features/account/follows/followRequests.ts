import { lenientAuthorship } from '@/data/authorship'
import { apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { lenient, readOnly, record, text, truth, whole, type RecordOf } from '@/data/records'

/** A user in a list of follows, followers or search results. */
export const FollowUser = record({
  ...lenientAuthorship,
  activityCount: lenient(whole),
  /** Who is followed. */
  fUid: lenient(text),
  /** How many follow the user. */
  followCount: lenient(whole),
  id: lenient(text),
  relation: lenient(whole),
  showAvatarUrl: lenient(text),
  showNickName: lenient(text),
  statusCount: lenient(whole),
  /** Who follows; in search results the user that was found. */
  uid: lenient(text),
  isInGroup: readOnly(lenient(truth)),
})
export type FollowUser = RecordOf<typeof FollowUser>

const fetchUsers = (path: string) => (query: PageQuery) =>
  apiPost(path, { data: query, read: pagedData(FollowUser) })

/** Whom the user follows. */
export const fetchMyFollowPage = fetchUsers('/v2/feed/friend/myFollowPage')
/** Who follows the user. */
export const fetchMyFriendPage = fetchUsers('/v2/feed/friend/myFriendPage')
/** By a part of their name. */
export const searchUsers = fetchUsers('/v2/feed/friend/searchFriendPage')

export const setFollow = (userId: string, follows: boolean) =>
  apiPost('/v2/user/follow', { data: { uid: userId, type: follows ? 1 : 0, secretKey: '' } })
