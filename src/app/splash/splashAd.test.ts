/*
 * Checks the period in which a stored advertisement is shown, and that missing or invalid fields
 * hide it.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { splashAdKey } from './firstPage'
import { loadCurrentSplashAd } from './splashAd'

const march = { id: '1', expStart: '2026-03-01 00:00:00', expEnd: '2026-03-31 12:00:00' }
/**
 * Months count from zero, so 2 is March: the same local time as expEnd above. The end itself still
 * counts; one millisecond later does not.
 */
const end = new Date(2026, 2, 31, 12)

beforeAll(() => KeyValueStore.open())
afterEach(() => void vi.useRealTimers())

test.each([
  ['at its end', march, end, true],
  ['after its end', march, new Date(+end + 1), false],
  ['before its start', march, new Date(2026, 1, 28), false],
  ['without an end', { ...march, expEnd: null }, end, false],
  ['with an invalid end', { ...march, expEnd: 'soon' }, end, false],
  ['with another invalid field', { ...march, skipTime: 'three' }, end, false],
])('decides whether to show an advertisement %s', (_, ad, now, isShown) => {
  // Without fake timers this changes only the date.
  vi.setSystemTime(now)
  void KeyValueStore.setJson(splashAdKey, ad)
  expect(loadCurrentSplashAd() !== null).toBe(isShown)
})
