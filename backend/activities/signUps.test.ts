/*
 * Runs the activity, order, wallet and message endpoints as several users of one sample world and
 * checks how they affect each other. Each user is an `ask` function made by `as` from a phone
 * number. Most tests sign up, pay, then let the organiser cancel, edit or review, and read the
 * outcome back through the participant's own requests. Statuses come from signUps.ts: 6 is a
 * refund awaiting review, 7 a refunded order, 0 one called off without a refund.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld, type Ask } from '../testWorld.ts'

const as = useSampleWorld()
const [neighbour, organiser] = ['13800000000', '13900000000']
const match = { activityId: 'u1', sessionId: 'u1-1', ticketId: 'u1-1-1', peoples: 1 }

/**
 * Returns closures bound to the new order number, so a test can pay late or never and reread the
 * order at any time. `ask` and `userId` must belong to the same person, because the payment ticket
 * is built from the user id and the order number.
 */
async function signUp(ask: Ask, userId: string, place = match) {
  const { orderNo } = await ask('/v2/activity/order/createOrder', place)
  const pay = () => ask('/wechat/pay', { ticket: `${userId}-${orderNo}` })
  const order = () => ask('/v2/activity/order/info', { orderNo })
  return { orderNo, pay, order }
}
const balance = async (ask: Ask) => (await ask('/v2/wallet/info')).amount
/**
 * Reads the first ticket of the session only, which is the one that `match` books.
 */
const places = async (ask: Ask, sessionId = 'u1-1') =>
  (await ask('/v2/activity/ticket/listBySessionId', { sessionId }))[0].inventory
const refund = (ask: Ask, orderNo: string) => ask('/v2/activity/order/refundApply', { orderNo })

test('refunds and notifies the participants of a cancelled activity', async () => {
  const [guest, host, late] = [as(neighbour), as(organiser), as('13700000000')]
  // Read before anything is paid, since the later checks are relative to the organiser's opening
  // balance.
  const before = await balance(host)
  const paid = await signUp(guest, neighbour)
  await paid.pay()
  const unpaid = await signUp(late, '13700000000')
  // Only the paid order reaches the organiser's wallet; the unpaid one adds nothing.
  expect(await balance(host)).toBe(before + 20)

  await host('/v2/activity/cancel?id=u1')
  expect([(await paid.order()).orderStatus, (await unpaid.order()).orderStatus]).toEqual([7, 0])
  // The refund is taken back from the organiser: plus 20 on payment, minus 20 on cancelling.
  expect(await balance(host)).toBe(before)
  const [message] = (await guest('/v1/feed/msg/list', { cursor: '', count: 5, types: ['system'] })).list
  expect(message).toMatchObject({ title: '您报名的活动已取消，费用已退回', isRead: 0 })
  expect(message.linkurl).toContain(paid.orderNo)

  // A cancelled activity can still be opened by id, while the union's list holds only the other
  // two.
  expect(await guest('/v2/activity/info', { id: 'u1' })).toMatchObject({ state: 9, showState: '已取消' })
  const { list } = await host('/v2/activity/pageUnions', { query: { unionsId: '1' } })
  expect(list.map(({ id }: { id: string }) => id)).toEqual(['u2', 'u3'])
  await expect(signUp(guest, neighbour)).rejects.toThrow('活动已取消')
})

test('shows a changed time in existing orders, and frees a place after a refund', async () => {
  const [guest, host] = [as(neighbour), as(organiser)]
  const { orderNo, pay, order } = await signUp(guest, neighbour)
  await pay()
  // Months count from zero, so this is 20 January, in local time. The millisecond values have more
  // than ten digits, which is how `dateOf` in writing.ts tells them from seconds.
  const [startTime, endTime] = [new Date(2027, 0, 20, 15), new Date(2027, 0, 20, 17)].map(Number)
  const changed = {
    activityName: '球友会',
    activityContent: '',
    activityImgArr: [],
    peoples: '10',
    price: 20,
  }
  await host('/v2/activity/update', { id: 'u1', ...changed, startTime, endTime, zone: { name: '体育馆' } })
  expect(await order()).toMatchObject({
    activityName: '球友会',
    holdingTime: '1月20日 周三 15:00-17:00',
    zoneName: '体育馆',
  })

  // Thirteen of sixteen places were taken; now there are ten.
  expect(await places(guest)).toBe(0)
  // With 3 of 16 places left, the cut to 10 stored 3 + 10 - 16 = -3, shown as 0. Raising the limit
  // to 14 gives -3 + 14 - 10 = 1, so the overbooking is remembered.
  await host('/v2/activity/update', { id: 'u1', ...changed, peoples: 14, startTime, endTime })
  expect(await places(guest)).toBe(1)
  await refund(guest, orderNo)
  await host('/v2/activity/order/refundApplyAudit', { orderNo, checkState: 1 })
  expect(await places(guest)).toBe(2)
})

test.each([
  ['waits for an organiser who can sign in', match, 6],
  [
    'is granted automatically for a neighbour’s activity',
    { activityId: '2', sessionId: '2-1', ticketId: '2-1-1', peoples: 1 },
    7,
  ],
])('a refund %s', async (_, place, status) => {
  const guest = as(neighbour)
  const { orderNo, pay, order } = await signUp(guest, neighbour, place)
  await pay()
  await refund(guest, orderNo)
  // Leaves time for an automatic grant. In the first case the same wait shows that the order stays
  // at 6.
  vi.advanceTimersByTime(30_000)
  expect((await order()).orderStatus).toBe(status)
})

/** Sample tickets of the neighbour for activity 1. */
const [unpaidTicket, paidTicket] = ['202612010100000001', '202612010100000002']

test('frees the places of a cancelled sample ticket', async () => {
  const guest = as(neighbour)
  const before = await places(guest, '1-2')
  await guest('/v2/activity/order/cancel', { orderNo: unpaidTicket })
  // The sample order was for two places, so both come back.
  expect(await places(guest, '1-2')).toBe(before + 2)
})

test('notifies holders of sample tickets when the activity is cancelled', async () => {
  const guest = as(neighbour)
  await as(organiser)('/v2/activity/cancel?id=1')
  const { list } = await guest('/v1/feed/msg/list', { cursor: '', count: 2, types: ['system'] })
  // Sorted so that the test doesn't depend on the order of the messages. The shorter title is a
  // prefix of the longer one and comes first.
  expect(list.map(({ title }: { title: string }) => title).sort()).toEqual([
    '您报名的活动已取消',
    '您报名的活动已取消，费用已退回',
  ])
  const status = async (orderNo: string) => (await guest('/v2/activity/order/info', { orderNo })).orderStatus
  expect([await status(unpaidTicket), await status(paidTicket)]).toEqual([0, 7])
})

test('lets the organiser review the refund of a sample ticket', async () => {
  const [guest, host] = [as(neighbour), as(organiser)]
  await refund(guest, paidTicket)
  // After this wait the request must still be listed under status 6, which shows that sample
  // tickets also need the organiser's review.
  vi.advanceTimersByTime(30_000)
  const query = { activityId: '1', orderStatusArr: [6] }
  const requests = await host('/v2/activity/order/usersByActivityId', { query })
  expect(requests).toContainEqual(expect.objectContaining({ nickName: '许知夏', orderNo: paidTicket }))
  await host('/v2/activity/order/refundApplyAudit', { orderNo: paidTicket, checkState: 1 })
  expect((await guest('/v2/activity/order/info', { orderNo: paidTicket })).orderStatus).toBe(7)
})
