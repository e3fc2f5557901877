import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { showOnPage } from '../views/testViews'
import DayHours from './DayHours.vue'
import MonthPages from './MonthPages.vue'

test('changes the month by a swipe or by a day of another month', async () => {
  const shown = ref('2024-02-15')
  showOnPage(() =>
    h(
      MonthPages,
      {
        first: '2023-12-31',
        last: '2024-04-01',
        modelValue: shown.value,
        'onUpdate:modelValue': (day: string) => (shown.value = day),
        style: 'height: 400px',
      },
      { default: ({ day }: { day: string }) => h('button', day) },
    ),
  )
  const day = (name: string) => page.getByRole('button', { name })
  await expect.element(day('2024-02-29')).toBeInViewport()
  const strip = document.querySelector('.snap-x')!
  strip.scrollTo({ left: 3 * strip.clientWidth })
  await expect.poll(() => shown.value).toBe('2024-03-01')
  await expect.element(day('2024-03-31')).toBeInViewport()
  shown.value = '2023-12-31'
  await expect.element(day('2023-12-31')).toBeInViewport()
})

test('shows an entry beside its hours', async () => {
  const entries = [{ data: '陶艺', start: new Date(2024, 2, 5, 9), end: new Date(2024, 2, 5, 10, 30) }]
  showOnPage(() =>
    h(
      DayHours<string>,
      { entries, day: '2024-03-05', from: 7 },
      {
        default: ({ entry }: { entry: { data: string } }) =>
          h('button', { style: 'height: 100%' }, entry.data),
      },
    ),
  )
  const entry = page.getByRole('button', { name: '陶艺' })
  await expect.element(entry).toBeVisible()
  const middleOf = (hour: string) => {
    const { top, height } = page.getByText(hour).element().getBoundingClientRect()
    return top + height / 2
  }
  const { top, bottom } = entry.element().getBoundingClientRect()
  expect(Math.abs(top - middleOf('09:00'))).toBeLessThan(3)
  expect(Math.abs(bottom - (middleOf('10:00') + middleOf('11:00')) / 2)).toBeLessThan(3)
})

test('keeps many simultaneous entries readable and beside their hours', async () => {
  const [start, end] = [new Date(2024, 2, 5, 15), new Date(2024, 2, 5, 16)]
  const entries = Array.from({ length: 12 }, (_, index) => ({ data: `巡检${index + 1}`, start, end }))
  showOnPage(() =>
    h(
      DayHours<string>,
      { entries, day: '2024-03-05', from: 7, style: 'height: 300px' },
      { default: ({ entry }: { entry: { data: string } }) => h('div', entry.data) },
    ),
  )
  const first = page.getByText('巡检1', { exact: true })
  await expect.element(first).toBeInViewport()
  expect(first.element().getBoundingClientRect().width).toBeGreaterThan(80)
  page.getByText('巡检12').element().scrollIntoView()
  await expect.element(first).not.toBeInViewport()
  await expect.element(page.getByText('15:00')).toBeInViewport()
})
