/*
 * Runs account scenarios through the routes of a sample world: changing a number, binding a guest,
 * closing an account and signing in afterwards. A call first names the acting user id, then the
 * route with its body, and a refusal surfaces as a rejected promise whose message is checked.
 */
import { expect, test } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
const userId = '13800000000'
/**
 * The login route reads code, while bindPhone and changePhone read authCode, so one object serves
 * them all.
 */
const code = { code: '123456', authCode: '123456' }
const signIn = (mobile: string) => as('')('/v2/user/mobileCode/login', { mobile, ...code })
const changePhone = (mobile: string) => as(userId)('/v2/user/changePhone', { mobile, ...code })

test('signs a changed number into the same account, and the former number into a new one', async () => {
  await changePhone('13811112222')
  expect(await signIn('13811112222')).toMatchObject({ userId, nickName: '许知夏' })
  // The old number still is the user id of the first account, so the new account gets that id with
  // a 0 appended and the name made from the last four digits.
  const successor = await signIn(userId)
  expect(successor.nickName).toBe('邻居0000')
  expect(successor.userId).not.toBe(userId)
  expect((await signIn(userId)).userId).toBe(successor.userId)
})

test.each(['13700000000', '13600000000'])(
  'refuses to change to %s, the number of another account',
  async (mobile) => {
    await expect(changePhone(mobile)).rejects.toThrow('该手机号已被其他账号使用')
  },
)

test('signs a guest who binds the number of a known user in as that user', async () => {
  const guest = await as('')('/v2/user/qq/login', { openId: 'q-1', nickName: '企鹅' })
  expect(guest.isBindMobile).toBe(0)
  const bound = await as(guest.userId)('/v2/user/app/bindPhone', { mobile: '13600000000', ...code })
  expect(bound.nickName).toBe('方师傅')
  // The second sign-in with the same openId must follow the binding instead of creating another
  // guest.
  expect((await as('')('/v2/user/qq/login', { openId: 'q-1', nickName: '企鹅' })).userId).toBe(bound.userId)
})

test('removes posts, activities, card and profile of a closed account, and frees its number', async () => {
  const organiser = '13900000000'
  const join = { activityId: '1', sessionId: '1-1', ticketId: '1-1-1', peoples: 1 }
  const { orderNo } = await as(userId)('/v2/activity/order/createOrder', join)
  await as(userId)('/wechat/pay', { ticket: `${userId}-${orderNo}` })
  const postsOfOrganiser = () => as(userId)('/v2/feed/status/others', { query: { uid: organiser } })
  expect((await postsOfOrganiser()).totalCount).toBeGreaterThan(0)

  await as(organiser)('/v2/user/closeAccount', {})
  expect((await postsOfOrganiser()).totalCount).toBe(0)
  await expect(as(userId)(`/v2/user/profile/${organiser}`)).rejects.toThrow('用户不存在')
  await expect(as(organiser)('/v2/user/userInfo')).rejects.toThrow('请先登录')
  // Closing the organiser's account calls off the upcoming activity, which moves the paid order to
  // status 7.
  expect((await as(userId)('/v2/activity/order/info', { orderNo })).orderStatus).toBe(7)

  const next = await signIn(organiser)
  expect(await as(next.userId)('/v2/user/userInfo')).toMatchObject({ nickName: '邻居0000', cardBalance: 0 })
})
