/*
 * Plays the negotiation over part of an evening from both sides: one user holds the booking,
 * another asks for some hours, and the expectations follow both orders, the holder's balance and
 * the offer. `as` turns a user's number into an `ask` that calls the routes for that user. Time is
 * faked, so payment deadlines and refunds pass by advancing the timers. Date, venue and order
 * number have to match the booking that hours.ts sets up.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld, type Ask } from '../testWorld.ts'

const as = useSampleWorld()
const [holder, taker] = ['13900000000', '13800000000']
/** A sample booking whose holder accepts negotiations. */
const evening = { zoneId: '3', date: '2027-01-07' }
const holdersOrder = '202612013000000099'

const isOffered = async (ask: Ask) => {
  const sessions = await ask('/v2/zone/sessionCheckList', { id: evening.zoneId, date: evening.date })
  return sessions.at(-1).showConfer
}

/**
 * Leaves the order unpaid and hands back `pay`, so a test can look at the state in between or let
 * the order lapse. Two hours at 19.9 come to 39.8.
 */
async function takeOver(ask: Ask) {
  const hours = { zoneId: evening.zoneId, currentDate: evening.date, confer_flag: 1, bookHours: 2 }
  const { orderNo } = await ask('/v2/zone/order/createOrder', hours)
  const pay = () => ask('/v2/pay/payment', { orderNo, payType: 4, cardNo: `8460${taker}` })
  return { orderNo, pay }
}

/**
 * The last two values are undefined while the order carries no negotiation.
 */
async function standing(ask: Ask, id: string) {
  const { orderStatus, zoneConferOrderDetail: detail } = await ask('/v2/zone/order/info', { id })
  return [orderStatus, detail?.bookHour, detail?.conferStatus]
}

/**
 * The clock moves on after the application, so that the expectations see the refund completed.
 */
const refund = async (ask: Ask, orderNo: string) => {
  await ask('/v2/zone/order/refundApply', { orderNo, refundRemark: '' })
  vi.advanceTimersByTime(30_000)
}
const balance = async (ask: Ask) => (await ask('/v2/wallet/info')).amount

// `ends` holds the final status of the holder's order, then of the taker's. A cancelling holder
// takes the taker's order down to 7 as well; a cancelling taker leaves the holder's at 2, and the
// evening is offered again.
test.each([
  { who: 'holder', ends: [7, 7], isOpen: false },
  { who: 'taker', ends: [2, 7], isOpen: true },
])('refunds the taker and updates both orders when the $who cancels', async (end) => {
  const [own, other] = [as(holder), as(taker)]
  const before = await balance(own)
  const { orderNo, pay } = await takeOver(other)
  expect(await standing(other, orderNo)).toEqual([1, 2, 0])
  // An unpaid request already blocks the evening.
  expect(await isOffered(other)).toBe(false)
  await pay()
  await own('/v2/zone/order/conferRefund', { orderNo: holdersOrder, confirmFlag: true })
  // The taker has paid 5 % less by card.
  expect(await balance(own)).toBe(before + 39.8)
  const { zoneConferOrderDetail } = await own('/v2/zone/order/info', { id: holdersOrder })
  expect(zoneConferOrderDetail.amount).toBe(39.8)

  if (end.who === 'holder') await refund(own, holdersOrder)
  else await refund(other, orderNo)
  expect(await standing(own, holdersOrder)).toEqual([end.ends[0], 2, 2])
  expect(await standing(other, orderNo)).toEqual([end.ends[1], 2, 2])
  // The 39.8 credited to the holder is gone again, whoever cancels.
  expect(await balance(own)).toBe(before)
  expect(await isOffered(other)).toBe(end.isOpen)
  const [message] = (await other('/v1/feed/msg/list', { cursor: '', count: 5, types: ['system'] })).list
  expect(message.title === '预订人已取消预订，您支付的费用已退回').toBe(end.who === 'holder')
})

test('offers an evening again after a negotiation was refused or not paid in time', async () => {
  const [own, other] = [as(holder), as(taker)]
  await takeOver(other)
  // Fifteen minutes let the unpaid order lapse; until then a second request would be refused.
  vi.advanceTimersByTime(15 * 60_000)
  const { orderNo, pay } = await takeOver(other)
  await pay()
  await own('/v2/zone/order/conferRefund', { orderNo: holdersOrder, confirmFlag: false })
  expect(await standing(other, orderNo)).toEqual([7, 2, 2])
  const result = await other('/v2/zone/order/confirm', { orderNo })
  expect([result.userType, result.conferStatus]).toEqual([1, 2])
  await takeOver(other)
})

test('shows the holder’s phone number from the booking, and each user their own result', async () => {
  const [own, other, third] = [as(holder), as(taker), as('13700000000')]
  // This venue costs 0 an hour, so the offers below count as paid without a payment step.
  const hours = { zoneId: '2', currentDate: '2027-01-10', sessionIds: ['18'], amount: 0 }
  const entered = { confer: true, name: '沈一舟', mobile: '13811112222' }
  const { orderNo } = await own('/v2/zone/order/createOrder', { ...hours, ...entered })
  const info = await other('/v2/zone/order/getConferInfo', { zoneId: '2', date: hours.currentDate })
  expect(info.reservedUser).toMatchObject({ nickName: '沈一舟', phone: '13811112222' })

  const offer = (ask: Ask, bookHours: number) =>
    ask('/v2/zone/order/createOrder', { ...hours, confer_flag: 1, bookHours })
  const first = await offer(other, 1)
  await own('/v2/zone/order/conferRefund', { orderNo, confirmFlag: false })
  await offer(third, 2)
  // A taker's order number finds that taker's own negotiation, even a failed one; the holder's
  // number finds the newest paid one.
  const resultFor = (ask: Ask, orderNo: string) => ask('/v2/zone/order/confirm', { orderNo })
  expect(await resultFor(other, first.orderNo)).toMatchObject({ bookedHours: 1, conferStatus: 2 })
  expect(await resultFor(own, orderNo)).toMatchObject({ bookedHours: 2, conferStatus: 0 })
})
