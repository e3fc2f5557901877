/*
 * Signs users in by phone code or platform id, and lets them bind or change a number, edit their
 * data, renew tokens and close the account. The sign-in routes find or create a record in the
 * world's people and answer with the account plus fresh credentials. The other account routes
 * mostly take the caller from signedIn and change that shared record in place, so later calls see
 * the change. Codes are checked before anything is written.
 */
import { hasEnded } from '../activities/activityResponses.ts'
import { activitiesOf } from '../activities/sampleActivities.ts'
import { callOffActivity } from '../activities/signUps.ts'
import { postsOf } from '../feed/samplePosts.ts'
import { levelOf, levels, pointsOf } from '../points/points.ts'
import { Refusal, signedIn, type Routes } from '../routes.ts'
import { walletOf } from '../wallet/wallet.ts'
import { inWorld, type World } from '../world.ts'
import { accountWith, closeAccount, findOrAdd, newResident, ownerOf, peopleOf, type User } from './people.ts'
import { newCredentials, userIdOf } from './tokens.ts'

/**
 * A user without a number, such as a platform guest, gets a null mobile and 0 for both flags. A
 * missing or different gender gives a null genderName.
 */
const accountOf = (user: User) => ({
  ...user,
  mobile: user.phone || null,
  genderName: { 1: '男', 2: '女' }[user.gender ?? ''] ?? null,
  isBindMobile: user.phone ? 1 : 0,
  isTruePhone: user.phone ? 1 : 0,
})
const signInResponse = (user: User) => ({ ...accountOf(user), ...newCredentials(user) })

const editableFields = ['nickName', 'avatarUrl', 'bgdImg', 'gender', 'birthday', 'intro']

const checkCode = (code: unknown) => {
  if (code !== '123456') throw new Refusal(500, '验证码错误')
}

/**
 * Maps a platform id to the user it was bound to by bindPhone. It holds the record itself, so the
 * link outlasts a change of number.
 */
const ownersOf = inWorld(() => new Map<string, User>())

const signInWithPlatform =
  (platform: string): Routes[string] =>
  ({ world, body }) => {
    // Token ids may contain word characters only, so others are stripped: platform qq with openId
    // "q-1" gives "qqq1".
    const platformId = `${platform}${String(body.openId).replace(/\W/g, '')}`
    const owner = ownersOf(world).get(platformId)
    // closeAccount puts a new object under the same id, so this identity check fails for a closed
    // owner. The sign-in then falls through to an account of the platform id itself.
    if (owner && peopleOf(world).get(owner.userId) === owner) return signInResponse(owner)
    const user = findOrAdd(world, platformId)
    return signInResponse(Object.assign(user, { nickName: body.nickName ?? user.nickName }))
  }

/**
 * Removes the user's posts, then from the remaining posts the user's comments and the replies in
 * threads that the user started.
 */
function removeWritings(world: World, userId: string) {
  const isOwn = ({ author }: { author: User }) => author.userId === userId
  const posts = postsOf(world)
  // Replaces the contents of the world's own array; assigning a filtered copy to the variable
  // would leave the world unchanged.
  posts.splice(0, posts.length, ...posts.filter((post) => !isOwn(post)))
  for (const post of posts) {
    post.comments = post.comments.filter(
      (comment) => !isOwn(comment) && !(comment.thread && isOwn(comment.thread)),
    )
  }
}

export const accountRoutes: Routes = {
  'POST /v2/user/sendValidateCode': () => null,
  'POST /v2/user/sendValidateCodeV2': () => null,
  'POST /v2/user/mobileCode/login': ({ world, body }) => {
    checkCode(body.code)
    // Looks for the current holder of the number, not for the id that equals it, because the two
    // differ after a change of number.
    return signInResponse(ownerOf(world, body.mobile) ?? newResident(world, body.mobile))
  },
  'POST /v2/user/wx/login': signInWithPlatform('wx'),
  'POST /v2/user/qq/login': signInWithPlatform('qq'),
  'POST /v2/user/apple/login': signInWithPlatform('apple'),
  'POST /v2/user/app/bindPhone': (call) => {
    const { world, body } = call
    const { userId, nickName, phone } = signedIn(call)
    checkCode(body.authCode)
    // An existing owner keeps their name; a resident created here takes over the guest's.
    const owner = ownerOf(world, body.mobile) ?? Object.assign(newResident(world, body.mobile), { nickName })
    ownersOf(world).set(userId, owner)
    // A guest without a number is superseded by the owner and dropped. A caller who already has a
    // number keeps their own record.
    if (!phone) peopleOf(world).delete(userId)
    return signInResponse(owner)
  },
  'POST /v2/user/changePhone': (call) => {
    const { world, body } = call
    const user = signedIn(call)
    checkCode(body.authCode)
    // A free number falls back to the caller, so both a free number and the caller's own pass.
    if ((ownerOf(world, body.mobile) ?? user) !== user) throw new Refusal(500, '该手机号已被其他账号使用')
    // The user id stays the same, so tokens issued earlier still lead to this account.
    user.phone = body.mobile
  },
  'POST /v1/complaint/save': (call) => void signedIn(call),
  'GET /v2/user/userInfo': (call) => {
    const user = signedIn(call)
    const point = pointsOf(call.world, user.userId)
    const level = levelOf(point)
    // When level reaches levels.length there is no further entry: nextPoint becomes 0 and
    // nextPointLevel stays at the last level.
    return {
      ...accountOf(user),
      point,
      pointLevel: `Lv${level}`,
      nextPoint: levels[level] ?? 0,
      nextPointLevel: `Lv${Math.min(level + 1, levels.length)}`,
      cardBalance: walletOf(call.world, user).card.amount,
    }
  },
  'POST /v2/user/updateUserInfo': (call) => {
    // Other keys, such as userId or phone, are ignored. Empty values are dropped too, so they
    // leave the former value in place.
    const changes = Object.entries(call.body).filter(([key, value]) => editableFields.includes(key) && value)
    const user = Object.assign(signedIn(call), Object.fromEntries(changes))
    // The app sends the file name of an uploaded picture.
    if (!/^http|^\//.test(user.avatarUrl ?? '/')) user.avatarUrl = `/api/qiniu/files/${user.avatarUrl}`
  },
  'POST /v2/user/closeAccount': (call) => {
    const { userId } = signedIn(call)
    removeWritings(call.world, userId)
    // Activities that have ended stay as they are; the others are called off before the account is
    // closed.
    activitiesOf(call.world)
      .filter((activity) => activity.organiser === userId && !hasEnded(activity))
      .forEach((activity) => callOffActivity(call.world, activity))
    closeAccount(call.world, userId)
  },
  'POST /v2/user/refreshToken': ({ world, body }) => {
    // Null for an unreadable token and for a closed account. An id that isn't in the world, as
    // after a restart, gets its record again.
    const user = accountWith(world, userIdOf(body.refreshToken))
    if (!user) throw new Refusal(401, '登录已过期')
    return newCredentials(user)
  },
  'GET /v2/user/checkRefreshToken': ({ query }) => !!userIdOf(query.token),
  'GET /v2/user/simpleUserInfo': (call) => {
    const { userId, nickName, avatarUrl } = signedIn(call)
    const point = pointsOf(call.world, userId)
    return { userId, nickName, avatarUrl, isLeaderAdmin: false, point, level: `Lv${levelOf(point)} 热心邻居` }
  },
  'POST /v2/user/updateTokenByUser': (call) => void signedIn(call),
}
