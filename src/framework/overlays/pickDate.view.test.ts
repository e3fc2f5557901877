/*
 * Opens the real date picker in a browser, confirms it without turning a wheel, and compares the
 * resolved date with the one it was started at.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showOnPage } from '../views/testViews'
import { pickDate } from './pickDate'

/**
 * Months count from 0, so the latest day is 15 June 2025 and the start is the leap day 29 February
 * 2024.
 */
const range = { earliest: new Date(1900, 0, 1), latest: new Date(2025, 5, 15), start: new Date(2024, 1, 29) }

// Without days to choose from, the result falls on the first of the month: 29 February becomes 1
// February.
test.each([
  { monthOnly: false, picked: new Date(2024, 1, 29) },
  { monthOnly: true, picked: new Date(2024, 1, 1) },
])('starts at the given day and returns it (month only: $monthOnly)', async (more) => {
  showOnPage()
  const date = pickDate({ ...range, ...more })
  await expect.element(page.getByText('2024年')).toBeVisible()
  const frame = getComputedStyle(document.querySelector('.van-picker__frame')!, '::after')
  expect([frame.borderTopWidth, frame.borderBottomWidth]).toEqual(['1px', '1px'])
  await page.getByRole('button', { name: '确认' }).click()
  expect(await date).toEqual(more.picked)
})

test('offers no days after the latest one', async () => {
  showOnPage()
  const date = pickDate({ ...range, start: range.latest })
  await expect.element(page.getByText('15日')).toBeVisible()
  // These queries answer at once instead of waiting, so the 15th has to be visible before them, or
  // null would prove nothing.
  expect([page.getByText('16日').query(), page.getByText('07月').query()]).toEqual([null, null])
  await page.getByRole('button', { name: '确认' }).click()
  expect(await date).toEqual(range.latest)
})
