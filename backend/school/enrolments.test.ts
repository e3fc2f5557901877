/*
 * Follows one learner through ordering, paying and refunding a course, and checks group membership
 * after each step.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
const userId = '13800000000'

test('keeps a learner in the group of a course from the payment to the refund', async () => {
  const ask = as(userId)
  // The order already names the group, though the learner joins it only by paying.
  const { orderNo, imGroupId: groupId } = await ask('/v2/course/order/createOrder', { courseId: '1' })
  const isInGroup = async () =>
    (await ask(`/v1/openim/groupchat/getGroupInfoByGroupId?groupId=${groupId}`)).isInGroup
  expect(await isInGroup()).toBe(false)
  await ask('/wechat/pay', { ticket: `${userId}-${orderNo}` })
  expect(await isInGroup()).toBe(true)

  const { learnId } = await ask('/v2/course/info?id=1')
  await ask('/v2/course/order/userRefund', { id: learnId })
  // The refund takes effect on a timer, which 30 seconds cover.
  vi.advanceTimersByTime(30_000)
  expect(await isInGroup()).toBe(false)
  expect((await ask('/v2/course/info?id=1')).joined).toBe(false)
})
