import { expect, test } from 'vitest'
import { standOnPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityActivityMyController } from './CommunityActivityMyController'

const around = useBackend()
const path = '/v2/activity/order/queryBookedOrderFromCommunity'

test.each([
  ['2', '2'],
  ['', '1'],
])('with “%s” chosen all that was booked in %s comes at once', async (chosen, communityId) => {
  await currentCommunity.choose(chosen)
  const data = Array.from({ length: 25 }, (_, index) => ({ orderNo: String(index) }))
  await around.backend.answer({ path, body: { code: 200, data } })
  const booked = standOnPage(new CommunityActivityMyController(), { businessType: 3 })
  await booked.loadAndMarkCompleted()
  await booked.loadList()
  expect(booked.items).toHaveLength(25)
  expect((await around.backend.requests(path)).map(({ body }) => body)).toEqual([
    { communityId, businessType: '3' },
  ])
})
