import { expect, test } from 'vitest'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import { userSession } from '@/session/session'
import { CommunityTask } from '../communityRequests'
import CommunityProfile from './CommunityProfile.vue'
import CommunityTaskList from './CommunityTaskList.vue'

test.each([
  [{ rule: 0, value: 3 }, 'x3'],
  [{ rule: 1, value: 3 }, '+3'],
  [{ value: 3 }, '+3'],
  [{}, '+0'],
])('shows the reward %o as %s', (reward, shown) => {
  const task = CommunityTask.fromJson({ name: '认识邻居', taskOptionList: [{ name: '发布动态', ...reward }] })
  const list = show(() => h(CommunityTaskList, { tasks: [task] }))
  expect(list.textContent.replaceAll(/\s/g, '')).toBe(`认识邻居发布动态${shown}`)
})

test.each([
  [30, 100, '30%'],
  [130, 100, '100%'],
  [30, 0, '0%'],
  [null, null, '0%'],
])('at %s of %s points, fills the progress bar to %s', (point, nextPoint, filled) => {
  Object.assign(userSession.currentUser, { point, nextPoint })
  const bar = show(() => h(CommunityProfile)).querySelector<HTMLElement>('.bg-orange')!
  expect(bar.style.width).toBe(filled)
})
