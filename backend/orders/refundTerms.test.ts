/*
 * Checks how late a booking or a course can still be refunded, by paying for it and then moving
 * the faked clock towards its beginning.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
const userId = '13800000000'
const hour = 60 * 60_000

test('refunds a booked hour until 24 hours before it begins', async () => {
  const ask = as(userId)
  const hours = { zoneId: '1', currentDate: '2027-01-09', sessionIds: ['11'], amount: 35 }
  const { orderNo } = await ask('/v2/zone/order/createOrder', hours)
  await ask('/wechat/pay', { ticket: `${userId}-${orderNo}` })
  const refund = () => ask('/v2/zone/order/refundApply', { orderNo, refundRemark: '' })
  // At 11:01 on the day before, less than 24 hours are left, so the refund is refused. The same
  // order is refunded with the clock an hour earlier, at 10:01.
  vi.setSystemTime(new Date(2027, 0, 8, 11, 1))
  await expect(refund()).rejects.toThrow('开始前二十四小时内不予退款')
  vi.setSystemTime(Date.now() - hour)
  await refund()
})

test.each([
  ['in time', 0, true],
  ['a day late', 1, false],
])('refunds a course until three days before it begins: %s', async (_, days, isRefunded) => {
  const ask = as(userId)
  const people = async () => (await ask('/v2/course/info?id=1')).joinNumber
  const before = await people()
  const { orderNo } = await ask('/v2/course/order/createOrder', { courseId: '1' })
  await ask('/wechat/pay', { ticket: `${userId}-${orderNo}` })
  const { learnId } = await ask('/v2/course/info?id=1')
  vi.advanceTimersByTime(days * 24 * hour)
  const refund = ask('/v2/course/order/userRefund', { id: learnId })
  if (isRefunded) await refund
  else await expect(refund).rejects.toThrow('返还费用须在开课三天前申请')
  // Gives an accepted refund time to settle and free the place. After a refusal the learner still
  // counts, hence before + 1.
  vi.advanceTimersByTime(hour)
  expect(await people()).toBe(isRefunded ? before : before + 1)
})
