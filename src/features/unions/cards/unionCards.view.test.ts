/*
 * Renders the union cards in a browser and checks the words and buttons that users see. The unions
 * are built from JSON, so the tests also cover missing fields and numbers sent as text. Values
 * that may appear with a delay are polled.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import { UnionInfo } from '../unionRecords'
import MyUnionsTabs from './MyUnionsTabs.vue'
import UnionLevelProgress from './UnionLevelProgress.vue'
import UnionPointsCard from './UnionPointsCard.vue'
import UnionSummaryCard from './UnionSummaryCard.vue'

/**
 * Removes all whitespace, so that the expected words don't depend on layout or line breaks in the
 * templates.
 */
const wordsOf = (element: HTMLElement) => element.textContent.replaceAll(/\s/g, '')

// With 4 men and 6 women among 10 members, the shares are 40% and 60%. If either the total or the
// counts are missing, both shares must be 0%.
test.each([
  [{ totalCount: 10, maleCount: 4, femaleCount: 6 }, '40%60%'],
  [{ totalCount: 10 }, '0%0%'],
  [{ maleCount: 4, femaleCount: 6 }, '0%0%'],
])('shows the shares of men and women in %o as %s', async (union, shares) => {
  const card = show(() => h(UnionSummaryCard, { union: UnionInfo.fromJson(union) }))
  await expect.poll(() => wordsOf(card)).toContain(shares)
})

// Points above the next level's threshold are capped, so 900 of 500 reads 500/500. At the last
// level the threshold is missing, which gives 0/0. The first row sends its points as text.
test.each([
  [{ level: 2, nextUnionLevel: 3, nextUnionPoint: 500, unionPoint: '250' }, 'Lv.2当前250/500lv.3'],
  [{ level: 2, nextUnionLevel: 3, nextUnionPoint: 500, unionPoint: 900 }, 'Lv.2当前500/500lv.3'],
  [{ level: 5, nextUnionLevel: 5, unionPoint: 900 }, 'Lv.5当前0/0lv.5'],
])('shows the progress of %o as %s', async (union, words) => {
  const progress = show(() => h(UnionLevelProgress, { union: UnionInfo.fromJson(union) }))
  await expect.poll(() => wordsOf(progress)).toBe(words)
})

test('shows tabs only for a user who has both joined and founded unions', async () => {
  const [joined, created] = ['晨跑团', '羽毛球工会'].map((name) => [UnionInfo.fromJson({ id: name, name })])
  const own = show(() => h(MyUnionsTabs, { joined, created }))
  expect(wordsOf(own)).toContain('晨跑团')
  await page.getByRole('tab', { name: '我创建的工会' }).click()
  // Choosing the second tab replaces the first list instead of adding to it.
  expect([wordsOf(own).includes('晨跑团'), wordsOf(own).includes('羽毛球工会')]).toEqual([false, true])

  // With founded unions alone, a plain heading takes the place of the tabs.
  const founded = show(() => h(MyUnionsTabs, { joined: [], created }))
  expect([founded.querySelector('h2')?.textContent, founded.querySelector('[role=tab]')]).toEqual([
    '我创建的工会',
    null,
  ])
})

test('shows a button to join a union if the user has none', async () => {
  const join = vi.fn()
  const card = show(() => h(UnionPointsCard, { unions: [], onJoin: join }))
  // The words can occur more than once on the card, so the last match is clicked.
  await page.getByText('加入工会', { exact: true }).last().click()
  expect(join).toHaveBeenCalledOnce()
  expect(card.querySelectorAll('button')).toHaveLength(1)
  // Without the unions property the card must offer nothing to join, unlike with an empty list,
  // which states that the user has no union.
  expect(show(() => h(UnionPointsCard, {})).querySelector('button')).toBeNull()
})
