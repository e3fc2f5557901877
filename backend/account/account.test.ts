import { beforeEach, expect, test } from 'vitest'
import { postsOf } from '../feed/samplePosts.ts'
import type { Call, Routes } from '../routes.ts'
import { walletOf } from '../wallet/wallet.ts'
import { World } from '../world.ts'
import { accountRoutes } from './account.ts'
import { accountWith, peopleOf } from './people.ts'
import { profileRoutes } from './profiles.ts'

interface Account {
  userId: string
  nickName: string
  isBindMobile: number
}

let world: World
beforeEach(() => void (world = new World(null as never)))

const ask = (routes: Routes, path: string, userId = '', body = {}) =>
  routes[path]({ world, path, user: accountWith(world, userId), body } as unknown as Call) as Account
const code = { code: '123456', authCode: '123456' }
const signIn = (mobile: string) =>
  ask(accountRoutes, 'POST /v2/user/mobileCode/login', '', { mobile, ...code })
const changePhone = (userId: string, mobile: string) =>
  ask(accountRoutes, 'POST /v2/user/changePhone', userId, { mobile, ...code })

test('a changed number signs into the same account, and the former one into a new one', () => {
  const { userId } = signIn('13800000000')
  changePhone(userId, '13811112222')
  expect(signIn('13811112222')).toMatchObject({ userId, nickName: '许知夏' })
  const successor = signIn('13800000000')
  expect(successor.nickName).toBe('邻居0000')
  expect(successor.userId).not.toBe(userId)
  expect(signIn('13800000000').userId).toBe(successor.userId)
})

test.each(['13700000000', '13600000000'])('the number %s belongs to somebody else', (mobile) => {
  expect(() => changePhone(signIn('13800000000').userId, mobile)).toThrow('该手机号已被其他账号使用')
})

test('whoever binds the number of a known person is that person, under the name that they have', () => {
  const guest = ask(accountRoutes, 'POST /v2/user/qq/login', '', { openId: 'q-1', nickName: '企鹅' })
  expect(guest.isBindMobile).toBe(0)
  const bound = ask(accountRoutes, 'POST /v2/user/app/bindPhone', guest.userId, {
    mobile: '13600000000',
    ...code,
  })
  expect(bound.nickName).toBe('方师傅')
  expect(peopleOf(world).has(guest.userId)).toBe(false)
})

test('a closed account leaves no posts, card or home, and its number begins anew', () => {
  const { userId } = signIn('13800000000')
  const ownPosts = () => postsOf(world).filter(({ author }) => author.userId === userId)
  expect([ownPosts().length > 0, walletOf(world, { userId }).card.amount > 0]).toEqual([true, true])
  ask(accountRoutes, 'POST /v2/user/closeAccount', userId)
  expect(ownPosts()).toEqual([])
  expect(() => ask(profileRoutes, 'GET /v2/user/profile', userId)).toThrow('请先登录')
  const next = signIn('13800000000')
  expect(next.nickName).toBe('邻居0000')
  expect(walletOf(world, next).card.amount).toBe(0)
})
