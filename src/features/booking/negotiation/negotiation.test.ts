import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { ZoneDiscussResultBuyerController } from './ZoneDiscussResultBuyerController'
import { ZoneDiscussResultSellerController } from './ZoneDiscussResultSellerController'

const around = useBackend()
useTestPages('/zoneDiscussResultBuyer', '/zoneDiscussResultSeller', '/paymentPage', '/myOrder')
const answer = (path: string, data: unknown) => around.backend.answer({ path, body: { code: 200, data } })
const session = { zoneId: '3', sessionId: '18', dailyId: 'd', bookedDailyId: 'b', date: '2027-03-01' }

test('limits the hours to those that the holder can spare, and orders them', async () => {
  const confer = { zoneId: 3, sessionHours: 4, price: 50.5, inOriginOrderNo: 'i', outOriginOrderNo: 'o' }
  await answer('/v2/zone/order/getConferInfo', confer)
  const { controller: taker } = await openController(
    ZoneDiscussResultBuyerController,
    '/zoneDiscussResultBuyer',
    { arguments: session },
  )
  taker.setHours('')
  expect([taker.hours, taker.amount]).toEqual([0, 0])
  taker.setHours('5')
  expect([taker.hoursText, taker.amount, toasts.at(-1)]).toEqual(['3', 151.5, '最多只能占用3小时'])

  await answer('/v2/zone/order/createOrder', { isPay: true, orderNo: '9' })
  await taker.pay()
  expect((await around.backend.requests('/v2/zone/order/createOrder'))[0].body).toEqual({
    zoneId: '3',
    currentDate: '2027-03-01',
    confer_flag: 1,
    bookHours: 3,
    inOriginOrderNo: 'i',
    outOriginOrderNo: 'o',
    sessionIds: ['18'],
    dailyIds: ['d'],
    bookedDailyId: 'b',
    amount: 151.5,
  })
})

const [standing, decision] = ['/v2/zone/order/confirm', '/v2/zone/order/conferRefund']

const openResult = async (userType: number | null, conferStatus: number) => {
  await answer(standing, { userType, conferStatus, bookedHours: 2, price: 50 })
  const input = { arguments: { orderNo: '7' } }
  return (await openController(ZoneDiscussResultSellerController, '/zoneDiscussResultSeller', input))
    .controller
}

test.each([
  [0, 1, '已同意商议'],
  [0, 2, '已取消商议'],
  [1, 0, '待对方确认'],
  [1, 1, '对方已同意商议'],
  [1, 2, '对方已取消商议'],
])('for user type %i and status %i shows %s', async (side, status, text) => {
  const result = await openResult(side, status)
  expect([result.canDecide, result.statusText]).toEqual([false, text])
})

test('shows the current status after the server has refused a decision', async () => {
  const result = await openResult(0, 0)
  await around.backend.answer({ path: decision, body: { code: 500, message: '商议已取消' } })
  await answer(standing, { userType: 0, conferStatus: 2 })
  await expect(result.decide(true)).rejects.toThrow('商议已取消')
  expect([result.canDecide, result.statusText]).toEqual([false, '已取消商议'])
})

test('shows a decision that has arrived without a response', async () => {
  const result = await openResult(0, 0)
  await around.backend.answer({ path: decision, drop: true })
  await around.backend.answer({
    path: standing,
    times: 2,
    body: { code: 200, data: { userType: 0, conferStatus: 1 } },
  })
  await result.decide(true)
  expect([result.statusText, toasts]).toEqual(['已同意商议', []])
})

test('sends one decision and shows it even if reloading fails, and shows other users nothing', async () => {
  const result = await openResult(0, 0)
  expect(result.canDecide).toBe(true)
  await answer(standing, { userType: 0, conferStatus: 0 })
  await around.backend.answer({ path: decision, body: { code: 500, message: '稍后再试' } })
  await expect(result.decide(true)).rejects.toThrow()
  expect(result.canDecide).toBe(true)

  await answer(decision, null)
  await around.backend.answer({ path: standing, status: 500 })
  await Promise.all([result.decide(false), result.decide(true)])
  expect((await around.backend.requests(decision)).map(({ body }) => body)).toEqual([
    { confirmFlag: true, orderNo: '7' },
    { confirmFlag: false, orderNo: '7' },
  ])
  expect([result.canDecide, result.statusText]).toEqual([false, '已取消商议'])

  expect((await openResult(null, 0)).confer).toBeNull()
})
