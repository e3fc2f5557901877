import type { Call } from '../routes.ts'

const names = [
  '林小满',
  '老周在种菜',
  '阿禾',
  '陈记面馆',
  'Momo和她的猫',
  '骑车的大刘',
  '苏苏',
  '三号楼王阿姨',
  '澄川里居委会',
  '摄影师阿北',
  '豆豆妈妈',
  '一只慢跑的熊（每天五公里，风雨无阻）',
  '木工房老李',
  '晚风',
]

/** The people of the sample world besides the users that have signed in. */
export const neighbours = names.map((nickName, index) => ({ userId: `n${index + 1}`, nickName }))
export type Neighbour = (typeof neighbours)[number]

/** Whom the caller follows. */
export function followedBy({ world, user }: Call) {
  const userId = user?.userId ?? ''
  const followed = world.followed.get(userId) ?? new Set(neighbours.slice(0, 5).map(({ userId }) => userId))
  world.followed.set(userId, followed)
  return followed
}

/** These follow everybody. */
const isFan = ({ userId }: Neighbour) => Number(userId.slice(1)) % 3 !== 1

/** As the platform numbers it: 0 none, 1 following, 2 mutual, 3 follows the caller. */
export function relationTo(call: Call, neighbour: Neighbour) {
  const [none, mutual] = isFan(neighbour) ? [3, 2] : [0, 1]
  return call.user && (followedBy(call).has(neighbour.userId) ? mutual : none)
}

export const fans = neighbours.filter(isFan)

/** A neighbour as the caller sees them. */
export const authorFor = (call: Call, neighbour: Neighbour) => ({
  ...neighbour,
  avatarUrl: `${call.origin}/api/picture/avatar-${neighbour.userId}`,
  relation: relationTo(call, neighbour),
})
