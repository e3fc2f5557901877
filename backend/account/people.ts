import type { User } from './account.ts'
import { fans, followedBy, neighbours, relationTo, type Neighbour } from './neighbours.ts'
import { myPoint } from '../points/points.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'

const pictureOf = (call: Call, name: string) => `${call.origin}/api/picture/${name}`

/** A neighbour as a row of a list. */
const rowFor = (call: Call, neighbour: Neighbour) => ({
  id: `f-${neighbour.userId}`,
  showNickName: neighbour.nickName,
  showAvatarUrl: pictureOf(call, `avatar-${neighbour.userId}`),
  relation: relationTo(call, neighbour),
  statusCount: call.world.posts.filter(({ author }) => author.userId === neighbour.userId).length,
  activityCount: neighbour.nickName.length,
  followCount: neighbour.nickName.length ** 4,
})

const ownProfile = (call: Call, user: User) => ({
  ...user,
  at: followedBy(call).size,
  fans: fans.length,
  likes: 12864,
  point: myPoint,
  pub: call.world.posts.filter(({ author }) => author.userId === user.userId).length,
  userIdentityList: [10, 11, 6],
  imUserId: `im-${user.userId}`,
})

const profileOf = (call: Call, neighbour: Neighbour) => ({
  userId: neighbour.userId,
  imUserId: `im-${neighbour.userId}`,
  nickName: neighbour.nickName,
  avatarUrl: pictureOf(call, `avatar-${neighbour.userId}`),
  bgdImg: pictureOf(call, `750x600-${neighbour.userId}`),
  gender: String((neighbour.nickName.length % 2) + 1),
  intro: '在澄川里住了十二年，喜欢种菜、摄影和早上七点的豆浆。周末常在河边步道，看到我可以打招呼。',
  at: 128,
  fans: neighbour.nickName.length ** 4,
  likes: 48210,
  point: 36520,
  pub: rowFor(call, neighbour).statusCount,
  relation: relationTo(call, neighbour),
  userIdentityList: neighbour.userId === 'n1' ? [11, 10] : [],
})

export const peopleRoutes: Routes = {
  'GET /v2/user/profile': (call) => ({ user: ownProfile(call, signedIn(call)) }),
  'GET /v2/user/profile/*': (call) => {
    const userId = decodeURIComponent(call.path.replace(/^.*\//, ''))
    const neighbour = neighbours.find((neighbour) => neighbour.userId === userId)
    if (neighbour) return profileOf(call, neighbour)
    const user = call.world.users.get(userId)
    if (!user) throw new Refusal(500, '用户不存在')
    return ownProfile(call, user)
  },
  'POST /v2/user/follow': (call) => {
    signedIn(call)
    const { uid, type } = call.body
    followedBy(call)[type === 1 ? 'add' : 'delete'](uid)
  },
  'POST /v2/feed/friend/myFollowPage': (call) => {
    const uid = signedIn(call).userId
    const followed = neighbours.filter(({ userId }) => followedBy(call).has(userId))
    const page = pageOf(followed, call.body)
    return { ...page, list: page.list.map((user) => ({ ...rowFor(call, user), uid, fUid: user.userId })) }
  },
  'POST /v2/feed/friend/myFriendPage': (call) => {
    const fUid = signedIn(call).userId
    const page = pageOf(fans, call.body)
    return { ...page, list: page.list.map((user) => ({ ...rowFor(call, user), uid: user.userId, fUid })) }
  },
  'POST /v2/feed/friend/searchFriendPage': (call) => {
    const { nickName } = call.body.query as { nickName: string }
    const page = pageOf(
      neighbours.filter((user) => user.nickName.toLowerCase().includes(nickName.toLowerCase())),
      call.body,
    )
    return { ...page, list: page.list.map((user) => ({ ...rowFor(call, user), uid: user.userId })) }
  },
}
