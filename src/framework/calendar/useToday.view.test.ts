import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { showOnPage } from '../views/testViews'
import { useToday } from './useToday'

declare const phone: { shell: { emit(event: string, value: string): void } }

afterEach(() => void vi.useRealTimers())

test('shows the new day after a night in the background', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31, 23) })
  const Day = defineComponent(() => {
    const today = useToday()
    return () => today.value
  })
  showOnPage(() => h(Day))
  await expect.element(page.getByText('2026-12-31')).toBeVisible()
  vi.setSystemTime(new Date(2027, 0, 1, 7))
  phone.shell.emit('lifecycle', 'resumed')
  await expect.element(page.getByText('2027-01-01')).toBeVisible()
})
