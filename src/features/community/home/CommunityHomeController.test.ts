import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { effectScope } from 'vue'
import { readCurrentCommunityId } from '@/data/storedKeys'
import { attachToPage } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityHomeController } from './CommunityHomeController'

const around = useBackend()
const communities = '/v1/community/queryCommunityInfo'
const notices = '/v1/noticeboard/list'
const content = [
  '/v2/unions/joinPage',
  '/v1/community/queryRecommendData',
  '/v1/community/queryBookedQuantity',
  notices,
]
const asked = async () => (await around.backend.requests()).map(({ path }) => path).sort()

async function openHome() {
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const home = scope.run(() => attachToPage(new CommunityHomeController()))!
  await home.loadAndMarkCompleted()
  return home
}
beforeEach(() => currentCommunity.choose(''))

test.each([
  ['', '1'],
  ['2', '2'],
  ['of another user', '1'],
])('with “%s” chosen, shows and chooses community %s', async (chosen, shown) => {
  await currentCommunity.choose(chosen)
  const home = await openHome()
  expect([home.communityId, readCurrentCommunityId()]).toEqual([shown, shown])
  expect(await asked()).toEqual([communities, ...content].sort())
  expect((await around.backend.requests(notices))[0].body).toEqual({ type: 1, communityId: shown })
})

test('accepts numeric ids and skips unreadable communities', async () => {
  const data = ['', { id: 7, name: '东城花园' }]
  await around.backend.answer({ path: communities, body: { code: 200, data } })
  expect((await openHome()).communityId).toBe('7')
})

test('chooses no community for a user without one', async () => {
  await around.backend.answer({ path: communities, body: { code: 200, data: [] } })
  const home = await openHome()
  expect([home.loadingStatus, home.communityId]).toEqual([QVLoadingStatus.completed, null])
  expect([readCurrentCommunityId(), await asked()]).toEqual(['', [communities]])
})

test('shows the other parts when one fails, and nothing of the previous community', async () => {
  await around.backend.answer({ path: content[0], status: 500 })
  const home = await openHome()
  expect([home.content.unions, home.content.notices.length, home.content.picks.length]).toEqual([[], 3, 3])

  await around.backend.answer({ path: notices, status: 500 })
  await currentCommunity.choose('2')
  await expect.poll(() => [home.communityId, home.loadingStatus]).toEqual(['2', QVLoadingStatus.completed])
  expect([home.content.notices, home.content.picks]).toEqual([[], []])
  expect(await asked()).toEqual([communities, communities, ...content, ...content].sort())
})
