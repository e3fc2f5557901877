/*
 * Serves the profiles of users, the lists of people they follow or are followed by, a search by
 * name, and the follow button. Profiles and list rows are computed at each call from the posts,
 * points, courses, wallets and relations of the world, so nothing has to be kept in step. The list
 * routes differ in whom they select and in the ids they attach; listOf does the paging and builds
 * the rows.
 */
import { notify } from '../feed/feedMessages.ts'
import { postsOf } from '../feed/samplePosts.ts'
import { pointsOf } from '../points/points.ts'
import { coursesOf } from '../school/sampleCourses.ts'
import { walletOf } from '../wallet/wallet.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import {
  fansOf,
  followedBy,
  isKnown,
  isNeighbour,
  peopleOf,
  relationTo,
  residentsOf,
  setFollow,
  type User,
} from './people.ts'

/**
 * Compares ids rather than objects, because a person's record can be replaced while posts keep a
 * former one.
 */
export const postsBy = ({ world }: Call, { userId }: Pick<User, 'userId'>) =>
  postsOf(world).filter(({ author }) => author.userId === userId)

/** Neighbours have followers outside the sample world too. */
export const fanCountOf = ({ world }: Call, user: Pick<User, 'userId' | 'nickName'>) =>
  fansOf(world, user.userId).length + (isNeighbour(user.userId) ? user.nickName.length ** 4 : 0)

/**
 * activityCount is just the length of the name, a made-up number that stays the same between
 * calls. followCount counts fans, not the people this user follows.
 */
const rowFor = (call: Call, user: User) => ({
  id: `f-${user.userId}`,
  showNickName: user.nickName,
  showAvatarUrl: user.avatarUrl,
  relation: relationTo(call, user),
  statusCount: postsBy(call, user).length,
  activityCount: user.nickName.length,
  followCount: fanCountOf(call, user),
})

/** 6: staff, 10: organiser, 11: lecturer. */
function identitiesOf({ world }: Call, user: User) {
  const isStaff = isKnown(user.userId)
  // Staff count as lecturers even without a course of their own.
  const isLecturer = isStaff || coursesOf(world).some(({ teacher }) => teacher === user.userId)
  const isOrganiser = walletOf(world, user).isRealNameKnown
  // A known user whose real name is on record gets [10, 11, 6]; a new resident without one or a
  // course gets an empty list.
  return [...(isOrganiser ? [10] : []), ...(isLecturer ? [11] : []), ...(isStaff ? [6] : [])]
}

function profileOf(call: Call, user: User) {
  // False for a caller who isn't signed in, so the phone number is withheld from them as from
  // other users. The own profile has no relation.
  const isOwn = user.userId === call.user?.userId
  return {
    ...user,
    phone: isOwn ? user.phone : null,
    imUserId: user.userId,
    at: followedBy(call.world, user.userId).length,
    fans: fanCountOf(call, user),
    likes: postsBy(call, user).reduce((sum, { likes }) => sum + likes, 0),
    point: pointsOf(call.world, user.userId),
    pub: postsBy(call, user).length,
    relation: isOwn ? undefined : relationTo(call, user),
    userIdentityList: identitiesOf(call, user),
  }
}

function listOf(call: Call, people: User[], idsFor: (user: User) => object) {
  // Cuts out the page first, so the costly counts and relations are computed for the rows shown
  // and not for everybody found.
  const page = pageOf(people, call.body)
  return { ...page, list: page.list.map((user) => ({ ...rowFor(call, user), ...idsFor(user) })) }
}

export const profileRoutes: Routes = {
  'GET /v2/user/profile': (call) => ({ user: profileOf(call, signedIn(call)) }),
  'GET /v2/user/profile/*': (call) => {
    // The user id is the last segment of the path.
    const user = peopleOf(call.world).get(decodeURIComponent(call.path.replace(/^.*\//, '')))
    if (!user || user.isClosed) throw new Refusal(500, '用户不存在')
    return profileOf(call, user)
  },
  'POST /v2/user/follow': (call) => {
    const { userId } = signedIn(call)
    const { uid, type } = call.body
    setFollow(call.world, userId, uid, type === 1)
    // The other user is told about a follow but not about its end. Following again sends another
    // message.
    if (type === 1) notify(call.world, uid, { type: 'follow', from: userId })
  },
  'POST /v2/feed/friend/myFollowPage': (call) => {
    const uid = signedIn(call).userId
    // In these rows uid is the follower and fUid the person followed, so the caller is uid here.
    return listOf(call, followedBy(call.world, uid), ({ userId }) => ({ uid, fUid: userId }))
  },
  'POST /v2/feed/friend/myFriendPage': (call) => {
    const fUid = signedIn(call).userId
    // The roles are swapped compared with myFollowPage: the caller is the one followed.
    return listOf(call, fansOf(call.world, fUid), ({ userId }) => ({ uid: userId, fUid }))
  },
  'POST /v2/feed/friend/searchFriendPage': (call) => {
    const nickName = String(call.body.query['nickName']).toLowerCase()
    // Matches part of a name regardless of case. Closed accounts aren't found, but the caller can
    // be.
    const found = residentsOf(call.world).filter((user) => user.nickName.toLowerCase().includes(nickName))
    return listOf(call, found, ({ userId }) => ({ uid: userId }))
  },
}
