import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { attachToPage } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityLifeController } from './CommunityLifeController'

const around = useBackend()
const courses = '/v1/community/queryRecommendCourse'
const activities = '/v2/activity/pageIndex'
const banners = '/v1/banner/list'

async function openTab() {
  const life = attachToPage(new CommunityLifeController())
  await life.loadAndMarkCompleted()
  return life
}
const namesOf = (life: CommunityLifeController) => life.courses?.map(({ title }) => title)

test('reloads only the courses when the community changes', async () => {
  await currentCommunity.choose('1')
  const life = await openTab()
  expect(namesOf(life)).toContain('水彩入门')

  await around.backend.answer({ path: courses, delay: 300 })
  await currentCommunity.choose('2')
  await nextTick()
  expect(life.courses).toBeNull()
  await expect.poll(async () => (await around.backend.requests(courses)).length).toBe(2)
  await currentCommunity.choose('3')
  await expect.poll(() => life.courses).toEqual([])
  await around.backend.idle()
  expect(life.courses).toEqual([])

  const asked = await around.backend.requests()
  expect(asked.map(({ path, query }) => [path, query.communityId]).slice(3)).toEqual([
    [courses, '2'],
    [courses, '3'],
  ])
  expect(asked.find(({ path }) => path === activities)!.body).toEqual({ currentPage: 1, numPerPage: 99 })
})

test('shows the parts that have loaded, and fails only without any', async () => {
  await currentCommunity.choose('1')
  for (const path of [banners, activities]) await around.backend.answer({ path, status: 500 })
  const life = await openTab()
  expect([life.loadingStatus, life.banners, life.activities, !!life.courses?.length]).toEqual([
    QVLoadingStatus.completed,
    [],
    [],
    true,
  ])
  await around.backend.answer({ path: '*', times: 3, status: 500 })
  expect((await openTab()).loadingStatus).toBe(QVLoadingStatus.failed)
})

test('doesn’t ask a guest to sign in when the server responds with 401', async () => {
  signInAs('')
  await around.backend.answer({ path: '*', times: 3, body: { code: 401, message: '请先登录' } })
  await openTab()
  expect(around.logins).toBe(0)
})
