import { expect, onTestFinished, test } from 'vitest'
import { effectScope } from 'vue'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityMineController } from './CommunityMineController'

const around = useBackend()
const tasks = '/v1/community/task/list'

test('shows the first community when opened by a link, then follows the chosen one', async () => {
  await currentCommunity.choose('')
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const mine = scope.run(() => attachToPage(new CommunityMineController()))!
  await mine.loadAndMarkCompleted()
  const names = () => mine.content.tasks.map(({ name }) => name)
  expect([currentCommunity.id, names()]).toEqual(['1', ['认识邻居', '热心公益']])
  await currentCommunity.choose('2')
  await expect.poll(names).toEqual(['热心公益'])
  const asked = (await around.backend.requests(tasks)).map(({ body }) => body)
  expect(asked).toEqual([{ communityId: '1' }, { communityId: '2' }])
})
