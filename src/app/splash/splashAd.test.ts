import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { splashAdKey } from './firstPage'
import { loadCurrentSplashAd } from './splashAd'

const march = { id: '1', expStart: '2026-03-01 00:00:00', expEnd: '2026-03-31 12:00:00' }
const end = new Date(2026, 2, 31, 12)

beforeAll(() => KeyValueStore.open())
afterEach(() => void vi.useRealTimers())

test.each([
  ['to its last moment', march, end, true],
  ['but not after it', march, new Date(+end + 1), false],
  ['nor before its first', march, new Date(2026, 1, 28), false],
  ['nor without an end', { ...march, expEnd: null }, end, false],
  ['nor with one that is no time', { ...march, expEnd: 'soon' }, end, false],
  ['nor when it can’t be read', { ...march, skipTime: 'three' }, end, false],
])('an advertisement greets %s', (_, ad, now, greets) => {
  vi.setSystemTime(now)
  void KeyValueStore.setJson(splashAdKey, ad)
  expect(loadCurrentSplashAd() !== null).toBe(greets)
})
