import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { showOnPage } from '../views/testViews'
import { dayAfter, daysBetween, type Day } from './calendarMonths'
import WeekDateStrip from './WeekDateStrip.vue'

const day = (name: Day) => page.getByRole('button', { name })

function showStrip(start: Day | null) {
  const selected = ref(start)
  const onChange = vi.fn((day: Day | null) => (selected.value = day))
  const onAgain = vi.fn()
  showOnPage(() =>
    h(WeekDateStrip, {
      days: daysBetween('2024-02-27', '2024-03-31'),
      disabledDates: ['2024-03-02'],
      dotColors: { '2024-03-01': 'red' },
      modelValue: selected.value,
      'onUpdate:modelValue': onChange,
      onAgain,
    }),
  )
  return { selected, onChange, onAgain }
}

const passed = () => {
  const strip = document.querySelector('.overflow-x-auto')!
  return strip.scrollLeft / strip.querySelector('button')!.offsetWidth
}

test('shows the selected day in third place, reports a second tap on it, and disables closed days', async () => {
  const { selected, onChange, onAgain } = showStrip('2024-03-10')
  await expect.element(day('2024-03-10')).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(passed).toBeCloseTo(10, 0)
  await day('2024-03-11').click()
  await expect.poll(passed).toBeCloseTo(11, 0)
  await day('2024-03-11').click()
  expect([selected.value, onChange.mock.calls.length]).toEqual(['2024-03-11', 1])
  expect(onAgain).toHaveBeenCalledExactlyOnceWith('2024-03-11')
  await expect.element(day('2024-03-02')).toBeDisabled()
})

test('offers the same days in the calendar, also the selected one', async () => {
  const { selected, onAgain } = showStrip(null)
  const sheet = page.getByRole('dialog')
  const choose = async (day: Day) => {
    await page.getByRole('button', { name: '日历' }).click()
    await expect.element(sheet.getByRole('button', { name: '2024-03-02' })).toBeDisabled()
    await sheet.getByRole('button', { name: day }).click()
    await sheet.getByRole('button', { name: '确定' }).click()
    await expect.element(sheet).not.toBeInTheDocument()
  }
  await choose('2024-03-30')
  expect([selected.value, onAgain.mock.calls]).toEqual(['2024-03-30', []])
  await choose('2024-03-30')
  expect(onAgain).toHaveBeenCalledExactlyOnceWith('2024-03-30')
})

test('counts days across months and years', () => {
  expect([dayAfter('2024-02-28'), dayAfter('2024-12-31', 60)]).toEqual(['2024-02-29', '2025-03-01'])
})
