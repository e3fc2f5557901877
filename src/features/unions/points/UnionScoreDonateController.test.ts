import { expect, test } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/enums'
import { overlay } from '@/framework/overlays/overlay'
import { useBackend } from '@/net/testBackend'
import { userSession } from '@/session/session'
import { UnionScoreDonateController } from './UnionScoreDonateController'

const around = useBackend()
useTestPages('/unionsScoreDonate')

const path = '/v2/unionsUser/donate'
/** The user belongs to this union and holds 1280 points. */
const unionId = '2'
const open = async () =>
  (await openController(UnionScoreDonateController, '/unionsScoreDonate', { arguments: { id: unionId } }))
    .controller
const sent = async () => (await around.backend.requests(path)).map(({ body }) => body)

test.each([
  ['500', '500'],
  ['5000', '1280'],
  ['1.55', '1'],
  ['007', '7'],
  ['积分', '0'],
  ['', ''],
])('%j, key by key, becomes %j', async (typed, amount) => {
  const donation = await open()
  for (const key of typed) donation.enter(donation.amount + key)
  donation.endEntry()
  expect(donation.amount).toBe(amount)
})

test('an amount typed before the points are known is cut down to them once they are', async () => {
  const donation = await open()
  userSession.currentUser.point = null
  donation.enter('5000')
  expect(donation.amount).toBe('5000')
  await donation.loadAndMarkCompleted()
  expect(donation.amount).toBe('1280')
})

test('points are given once, and the user sees what is left', async () => {
  const donation = await open()
  donation.enter('0')
  await donation.donate()
  expect([overlay.shown?.text, await sent()]).toEqual(['最少捐赠1积分', []])

  donation.enter('280')
  await Promise.all([donation.donate(), donation.donate()])
  expect(await sent()).toEqual([{ unionId, donatePoint: '280' }])
  expect([donation.amount, overlay.shown?.text]).toEqual(['', '捐赠成功'])
  await expect.poll(() => donation.held).toBe(1000)
})

test('points that are known can be given although they can’t be read again', async () => {
  await open()
  await around.backend.answer({ path: '/v2/user/userInfo', status: 500 })
  const donation = await open()
  expect([donation.loadingStatus, donation.held]).toEqual([QVLoadingStatus.completed, 1280])
})

test('what the server refuses stays in the field', async () => {
  const donation = await open()
  donation.enter('100')
  await around.backend.answer({ path, body: { code: 500, message: '积分不足' } })
  await expect(donation.donate()).rejects.toThrow('积分不足')
  expect([donation.amount, donation.isSending]).toEqual(['100', false])
})

test.each([
  ['takes points that the user’s records show for given', 'answer', []],
  ['asks before it gives the same points again', true, [false, true]],
] as const)('%s when no response came', async (_, drop, answers) => {
  const donation = await open()
  donation.enter('200')
  await around.backend.answer({ path, drop })
  await donation.donate().catch(() => {})
  for (const answer of answers) {
    expect([donation.amount, (await sent()).length]).toEqual(['200', 1])
    const giving = donation.donate().catch(() => {})
    expect(await answerQuestion(answer)).toBe('上次的200积分可能还在处理')
    await giving
  }
  expect([donation.amount, overlay.shown?.text]).toEqual(['', '捐赠成功'])
  await expect.poll(() => donation.held).toBe(1080)
})
