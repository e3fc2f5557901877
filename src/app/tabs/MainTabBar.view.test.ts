/*
 * Checks the tab bar in a real browser, because both tests read computed styles or running
 * animations.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { showOnPage } from '@/framework/views/testViews'
import MainTabBar from './MainTabBar.vue'

// The page that it opens would load during the next test.
vi.mock('@/features/activities/drafts/startActivityCreation', () => ({ startActivityCreation: vi.fn() }))

/**
 * Reads the rotation of the button's first child, which is 'none' at rest.
 */
const turned = () =>
  getComputedStyle(page.getByRole('button', { name: '发布', exact: true }).element().firstElementChild!)
    .rotate

test('keeps the “+” rotated while its panel is open, and can open the panel again', async () => {
  showOnPage(() => h(MainTabBar, { currentIndex: 0, onSelect: () => {} }))
  // Closes the panel once with its close button and once by choosing an entry. The second round
  // also proves that it opens again.
  for (const close of ['关闭', '发起活动']) {
    await page.getByRole('button', { name: '发布', exact: true }).click()
    await expect.poll(turned).toBe('45deg')
    await page.getByRole('button', { name: close }).click()
    await expect.poll(turned).toBe('none')
  }
})

test('animates a tapped tab unless it is already selected', async () => {
  const index = ref(0)
  // Writes the choice back as a parent would, so the bar sees the tab as selected.
  const onSelect = vi.fn((chosen: number) => (index.value = chosen))
  showOnPage(() => h(MainTabBar, { currentIndex: index.value, onSelect }))
  const tab = page.getByRole('button', { name: '社区生活' })
  // Transitions are left out, so that only the tap's own animation is counted.
  const isPulse = (animation: Animation) => !(animation instanceof CSSTransition)
  const pulses = () => tab.element().getAnimations({ subtree: true }).filter(isPulse).length
  await expect.element(tab).toBeVisible()
  // Dispatched directly, so the animation can be counted in the same step, before it ends.
  tab.element().dispatchEvent(new MouseEvent('click'))
  expect([onSelect.mock.calls, pulses()]).toEqual([[[1]], 1])
  await expect.poll(pulses).toBe(0)
  await tab.click()
  // Still one call and no animation: the second tap hit the selected tab.
  expect([onSelect.mock.calls.length, pulses()]).toEqual([1, 0])
})
