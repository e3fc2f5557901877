/*
 * Renders the two activity cards in a browser and checks their text and clicks, with records built
 * by Activity.fromJson as from a response.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import ActivityCard from './ActivityCard.vue'
import ActivityListCard from './ActivityListCard.vue'
import { Activity } from './activityRecords'

test('shows public welfare, service hours and the tags of the place on a card', () => {
  // Removes the spaces, so that the parts of a card compare as one string in their order on the
  // screen.
  const card = (fields: object, props = {}) =>
    show(() => h(ActivityCard, { activity: Activity.fromJson(fields), ...props })).textContent.replaceAll(
      ' ',
      '',
    )
  expect(card({ activityName: '清洁日', businessType: 2, zone: { tags: '户外,免费' } })).toBe(
    '公益清洁日户外免费',
  )
  expect(card({ businessType: 2 }, { participationStatus: '已完成', serviceTime: 2 })).toBe('已完成+2.0小时')
  // timeFormat wins over holdingTime when both are there, and empty tags add nothing.
  expect(card({ businessType: 1, zone: { tags: '' }, timeFormat: '周六', holdingTime: '周日' })).toBe('周六')
})

test('shows whether sign-up is open, and handles buttons in the slot separately', async () => {
  const foot = (state?: number) =>
    show(() =>
      h(ActivityListCard, { activity: Activity.fromJson({ state, showState: '已结束' }) }),
    ).querySelector('footer')!.textContent
  // State 2 alone offers the sign-up; the other states tried, and a missing one, show 已结束.
  expect([2, 1, 8, 9, undefined].map(foot)).toEqual(['去报名', '已结束', '已结束', '已结束', '已结束'])

  const [open, refund] = [vi.fn(), vi.fn()]
  show(() =>
    h(
      ActivityListCard,
      { activity: Activity.fromJson({ activityName: '市集', state: 2 }), onTap: open },
      () => h('button', { onClick: refund }, '审核退款'),
    ),
  )
  // The button lies inside the card, so its click must not also count as a tap on the card: 0
  // calls for open and 1 for refund.
  await page.getByRole('button', { name: '审核退款' }).click()
  expect([open.mock.calls.length, refund.mock.calls.length]).toEqual([0, 1])
  // Clicks near the top left corner, to hit the card itself and not the button in its slot.
  await page.getByRole('button', { name: '市集' }).click({ position: { x: 20, y: 20 } })
  expect(open).toHaveBeenCalledOnce()
})
