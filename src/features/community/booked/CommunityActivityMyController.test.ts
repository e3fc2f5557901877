import { expect, test } from 'vitest'
import { answerQuestion, attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { ActivityOrderDetailController } from '@/features/orders/details/activity/ActivityOrderDetailController'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityHomeController } from '../home/CommunityHomeController'
import { CommunityActivityMyController } from './CommunityActivityMyController'

const around = useBackend()
const path = '/v2/activity/order/queryBookedOrderFromCommunity'

test.each([
  ['2', '2'],
  ['', '1'],
])('with “%s” chosen, loads all bookings in community %s at once', async (chosen, communityId) => {
  await currentCommunity.choose(chosen)
  const data = Array.from({ length: 25 }, (_, index) => ({ orderNo: String(index) }))
  await around.backend.answer({ path, body: { code: 200, data } })
  const booked = attachToPage(new CommunityActivityMyController(), { businessType: 3 })
  await booked.loadAndMarkCompleted()
  await booked.loadList()
  expect(booked.items).toHaveLength(25)
  expect((await around.backend.requests(path)).map(({ body }) => body)).toEqual([
    { communityId, businessType: '3' },
  ])
})

test('removes a deleted order from the list and from the community’s count', async () => {
  await currentCommunity.choose('1')
  const home = attachToPage(new CommunityHomeController())
  const booked = attachToPage(new CommunityActivityMyController(), { businessType: 3 })
  await Promise.all([home.loadAndMarkCompleted(), booked.loadAndMarkCompleted()])
  const [{ orderNo }, ...left] = booked.items!
  const order = attachToPage(new ActivityOrderDetailController(), { orderNo })
  await order.loadAndMarkCompleted()
  const deleting = order.delete()
  await answerQuestion(true)
  await deleting
  for (const below of [booked, home]) below.onPageVisibleAgain()
  await expect.poll(() => booked.items).toEqual(left)
  await expect.poll(() => home.content.booked.activityQuantity).toBe(left.length)
  expect(await around.backend.requests('/v2/activity/order/info')).toHaveLength(1)
})
