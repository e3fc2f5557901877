import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showOnPage } from '../views/testViews'
import { showCalendarSheet } from './showCalendarSheet'

const march = {
  firstDate: '2024-03-15',
  lastDate: '2024-05-10',
  today: '2024-03-15',
  disabledDates: ['2024-03-20'],
}

test.each([
  { taps: ['2024-03-18', '2024-05-10'], leaves: '确定', chosen: '2024-05-10' },
  { taps: [], leaves: '确定', chosen: undefined },
  { taps: ['2024-03-18'], leaves: '关闭', chosen: undefined },
])('returns $chosen after taps on $taps and $leaves', async ({ taps, leaves, chosen }) => {
  showOnPage()
  const result = showCalendarSheet(march)
  for (const day of taps) await page.getByRole('button', { name: day }).click()
  await page.getByRole('button', { name: leaves }).click()
  expect(await result).toBe(chosen)
})

test('disables unavailable days', async () => {
  showOnPage()
  void showCalendarSheet(march)
  const day = (name: string) => page.getByRole('button', { name })
  for (const name of ['2024-03-14', '2024-03-20', '2024-05-11'])
    await expect.element(day(name)).toBeDisabled()
  for (const name of ['2024-03-15', '2024-04-30']) await expect.element(day(name)).toBeEnabled()
})
