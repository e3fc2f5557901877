import { myPoint } from '../points/points.ts'
import { Refusal, signedIn, type Routes } from '../routes.ts'
import type { World } from '../world.ts'

export interface User {
  userId: string
  nickName: string
  phone: string
  avatarUrl: string | null
  bgdImg?: string
  /** "1" male, "2" female. */
  gender?: string
  birthday?: string
  intro?: string
}

/** Tokens name their user, so that a session outlives a restart of the back end. */
const tokenPattern = /^(token|refresh)-(\w+)-(\d+)$/
let lastToken = 0

export function userOf(world: World, token: string): User | null {
  const [, , userId] = tokenPattern.exec(token) ?? []
  return userId ? findUser(world, userId) : null
}

function findUser(world: World, userId: string): User {
  const known = world.users.get(userId)
  if (known) return known
  const phone = /^\d{11}$/.test(userId) ? userId : ''
  const user = { userId, phone, nickName: `邻居${userId.slice(-4)}`, avatarUrl: null }
  world.users.set(userId, user)
  return user
}

const credentials = ({ userId }: User) => ({
  uToken: `token-${userId}-${++lastToken}`,
  refreshToken: `refresh-${userId}-${lastToken}`,
  userSig: `sig-${userId}-${lastToken}`,
  imUserId: `im-${userId}`,
})

const accountOf = (user: User) => ({
  ...user,
  mobile: user.phone || null,
  genderName: { 1: '男', 2: '女' }[user.gender ?? ''] ?? null,
  isBindMobile: user.phone ? 1 : 0,
  isTruePhone: user.phone ? 1 : 0,
})
const signInAnswer = (user: User) => ({ ...accountOf(user), ...credentials(user) })

/** What users can change of their own account. */
const changeable = ['nickName', 'avatarUrl', 'bgdImg', 'gender', 'birthday', 'intro']

const checkCode = (code: unknown) => {
  if (code !== '123456') throw new Refusal(500, '验证码错误')
}

const signInWithPlatform =
  (platform: string): Routes[string] =>
  ({ world, body }) => {
    const user = findUser(world, `${platform}${String(body.openId).replace(/\W/g, '')}`)
    return signInAnswer(Object.assign(user, { nickName: body.nickName ?? user.nickName }))
  }

export const accountRoutes: Routes = {
  'POST /v2/user/sendValidateCode': () => null,
  'POST /v2/user/sendValidateCodeV2': () => null,
  'POST /v2/user/mobileCode/login': ({ world, body }) => {
    checkCode(body.code)
    return signInAnswer(findUser(world, body.mobile))
  },
  'POST /v2/user/wx/login': signInWithPlatform('wx'),
  'POST /v2/user/qq/login': signInWithPlatform('qq'),
  'POST /v2/user/apple/login': signInWithPlatform('apple'),
  'POST /v2/user/app/bindPhone': (call) => {
    checkCode(call.body.authCode)
    return signInAnswer(Object.assign(signedIn(call), { phone: call.body.mobile }))
  },
  'POST /v2/user/changePhone': (call) => {
    checkCode(call.body.authCode)
    Object.assign(signedIn(call), { phone: call.body.mobile })
  },
  'POST /v1/complaint/save': (call) => void signedIn(call),
  'GET /v2/user/userInfo': (call) => accountOf(signedIn(call)),
  'POST /v2/user/updateUserInfo': (call) => {
    const changes = Object.entries(call.body).filter(([key, value]) => changeable.includes(key) && value)
    const user = Object.assign(signedIn(call), Object.fromEntries(changes))
    // The app sends the name of an uploaded picture.
    if (!user.avatarUrl?.startsWith('http'))
      user.avatarUrl &&= `${call.origin}/api/qiniu/files/${user.avatarUrl}`
  },
  'POST /v2/user/closeAccount': (call) => void call.world.users.delete(signedIn(call).userId),
  'POST /v2/user/refreshToken': ({ world, body }) => {
    const user = userOf(world, String(body.refreshToken))
    if (!user) throw new Refusal(401, '登录已过期')
    return credentials(user)
  },
  'GET /v2/user/checkRefreshToken': ({ query }) => tokenPattern.test(query.token),
  'GET /v2/user/simpleUserInfo': (call) => {
    const { userId, nickName, avatarUrl } = signedIn(call)
    return { userId, nickName, avatarUrl, isLeaderAdmin: false, point: myPoint, level: 'Lv3 热心邻居' }
  },
  'POST /v2/user/updateTokenByUser': (call) => void signedIn(call),
}
