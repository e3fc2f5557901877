/*
 * Checks donations against a simulated backend: how typed text becomes an amount, what reaches the
 * server, and what follows a refusal or a lost response. Tests open a controller through `open`
 * and read the received request bodies through `sent`. The expected amounts build on a starting
 * balance of 1280 points.
 */
import { expect, test } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { userSession } from '@/session/session'
import { joinUnion } from '../unionRequests'
import { UnionScoreDonateController } from './UnionScoreDonateController'
import { donateUnionPoints } from './unionPoints'

const around = useBackend()
useTestPages('/unionsScoreDonate')

const path = '/v2/unionsUser/donate'
/** The user is a member of this union and has 1280 points. */
const unionId = '2'
const open = async () =>
  (await openController(UnionScoreDonateController, '/unionsScoreDonate', { arguments: { id: unionId } }))
    .controller
/**
 * Includes requests whose response was dropped, so a repeated donation shows up as a second entry.
 */
const sent = async () => (await around.backend.requests(path)).map(({ body }) => body)

test.each([
  ['500', '500'],
  ['5000', '1280'],
  ['1.55', '1'],
  ['007', '7'],
  ['积分', '0'],
  ['', ''],
])('turns the typed text %j into %j', async (typed, amount) => {
  const donation = await open()
  // Enters one key at a time, since each result is the start of the next text. For 1.55 the
  // amounts are 1, then "1." three times over, because digits after the point are ignored;
  // `endEntry` then leaves 1.
  for (const key of typed) donation.enter(donation.amount + key)
  donation.endEntry()
  expect(donation.amount).toBe(amount)
})

test('limits the amount to the user’s points once they are loaded', async () => {
  const donation = await open()
  // Null means that the points aren't known yet, which lifts the limit until the load brings 1280.
  userSession.currentUser.point = null
  donation.enter('5000')
  expect(donation.amount).toBe('5000')
  await donation.loadAndMarkCompleted()
  expect(donation.amount).toBe('1280')
})

test('donates the points once and shows the remaining ones', async () => {
  const donation = await open()
  donation.enter('0')
  await donation.donate()
  expect([toasts.at(-1), await sent()]).toEqual(['最少捐赠1积分', []])

  donation.enter('280')
  // The second call finds `isSending` already true and returns, so only one request goes out.
  await Promise.all([donation.donate(), donation.donate()])
  expect(await sent()).toEqual([{ unionId, donatePoint: '280' }])
  expect([donation.amount, toasts.at(-1)]).toEqual(['', '捐赠成功'])
  // `donate` doesn't wait for the new balance, so the test polls until 1280 − 280 = 1000 appears.
  await expect.poll(() => donation.ownPoints).toBe(1000)
})

test('keeps the known points if reloading them fails', async () => {
  await open()
  // The first `open` has made the points known, which is why the failing second load may still
  // complete.
  await around.backend.answer({ path: '/v2/user/userInfo', status: 500 })
  const donation = await open()
  expect([donation.loadingStatus, donation.ownPoints]).toEqual([QVLoadingStatus.completed, 1280])
})

test('keeps the amount after a refusal', async () => {
  const donation = await open()
  donation.enter('100')
  // The amount is cleared only after a success, while `isSending` is reset in either case.
  await around.backend.answer({ path, body: { code: 500, message: '积分不足' } })
  await expect(donation.donate()).rejects.toThrow('积分不足')
  expect([donation.amount, donation.isSending]).toEqual(['100', false])
})

// With 'answer' the donation was made and only its response is lost, so the records prove it and
// no question follows. With `true` the donation didn't take effect: declining keeps the amount of
// 200, and confirming sends it again. Both cases end at 1280 − 200 = 1080 points.
test.each([
  ['finds the donation in the user’s records', 'answer', []],
  ['asks before donating the same points again', true, [false, true]],
] as const)('%s after a lost response', async (_, drop, answers) => {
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
  expect([donation.amount, toasts.at(-1)]).toEqual(['', '捐赠成功'])
  await expect.poll(() => donation.ownPoints).toBe(1080)
})

test('doesn’t take a later donation to another union for the lost one', async () => {
  await joinUnion('3')
  await around.backend.answer({ path, drop: true })
  await expect(donateUnionPoints(unionId, 100)).rejects.toThrow()
  await donateUnionPoints('3', 100)
  // The last donation now went to union 3, so its record of 100 points proves nothing for this
  // union and the user is asked.
  const repeated = donateUnionPoints(unionId, 100)
  expect(await answerQuestion(true)).toBe('上次的100积分可能还在处理')
  await repeated
  expect((await sent()).map((body) => body.unionId)).toEqual([unionId, '3', unionId])
})
