/*
 * Tests the steps beneath the range check: getting the permission, finding one position and
 * measuring a distance. A client that stays silent until told otherwise lets the tests decide when
 * a position arrives, if at all. Mocks and timers are reset before each test, because one of them
 * runs on fake time.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { locationService, type LocationClient, type LocationFix } from '@/platform/location'
import { permissions, type PermissionStatus } from '@/platform/permissions'
import { distanceBetween, locateOnce, stopLocationUpdates } from './locate'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

const here = { latitude: 22.5, longitude: 114 }
const there = { latitude: 22.6, longitude: 114 }

function quietClient() {
  let report: (fix: LocationFix) => void
  const client: LocationClient = {
    setOptions: async () => true,
    onFix: (handler) => void (report = handler),
    start: vi.fn(async () => {}),
    stop: vi.fn(async () => true),
  }
  // Wrapped in a function, because `report` is set only when `locateOnce` registers its handler.
  return { client, fix: (fix: LocationFix) => report(fix) }
}
/**
 * Polls, as the client is started only after some asynchronous steps.
 */
const started = (client: LocationClient, times = 1) =>
  expect.poll(() => client.start).toHaveBeenCalledTimes(times)

beforeEach(async () => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  await KeyValueStore.open()
})

// Columns: current status, stored consent, effort, reply to a request, expected result and
// expected calls. Where no call is expected, the reply is the opposite of the result, so an
// unwanted request can't go unnoticed.
test.each<[PermissionStatus, boolean, PermissionEffort, PermissionStatus, boolean, string[]]>([
  ['granted', false, 'openSettings', 'denied', true, []],
  ['denied', false, 'openSettings', 'granted', false, []],
  ['denied', true, 'openSettings', 'granted', true, ['request']],
  ['denied', true, 'openSettings', 'permanentlyDenied', false, ['request', 'settings']],
  ['denied', true, 'ask', 'permanentlyDenied', false, ['request']],
  ['denied', true, 'check', 'granted', false, []],
])(
  'with the permission %s, consent %s, effort "%s" and reply %s, returns %s',
  async (status, consent, effort, reply, result, expected) => {
    const done: string[] = []
    vi.spyOn(KeyValueStore, 'getBool').mockReturnValue(consent)
    vi.spyOn(permissions, 'status').mockResolvedValue(status)
    vi.spyOn(permissions, 'request').mockImplementation(async () => (done.push('request'), reply))
    vi.spyOn(permissions, 'openAppSettings').mockImplementation(async () => void done.push('settings'))
    expect(await ensureLocationPermission(effort)).toBe(result)
    expect(done).toEqual(expected)
  },
)

test('returns the first position and stops the client', async () => {
  const { client, fix } = quietClient()
  const located = locateOnce(client)
  await started(client)
  fix(here)
  // Comes too late, since the first position has already settled the search.
  fix(there)
  expect(await located).toEqual(here)
  expect(client.stop).toHaveBeenCalledTimes(1)
})

test('cancels the previous search of a client without stopping it', async () => {
  const { client, fix } = quietClient()
  const first = locateOnce(client)
  await started(client)
  const second = locateOnce(client)
  expect(await first).toBeNull()
  await started(client, 2)
  // Both searches share the client, so stopping it for the first would also end the second.
  expect(client.stop).not.toHaveBeenCalled()
  fix(there)
  expect(await second).toEqual(there)
})

test('returns null after 20 s, or when the page closes', async () => {
  vi.useFakeTimers()
  const { client } = quietClient()
  const located = locateOnce(client)
  // Just short of the limit. The next step brings the total to 20.1 s.
  await vi.advanceTimersByTimeAsync(19_900)
  expect(client.stop).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(await located).toBeNull()
  expect(client.stop).toHaveBeenCalled()

  const closed = locateOnce(client)
  await stopLocationUpdates(client)
  expect(await closed).toBeNull()
  // The one start belongs to the first search. The second was cancelled before it got that far.
  expect(client.start).toHaveBeenCalledTimes(1)
  // A cancelled search must not leave its timeout behind.
  expect(vi.getTimerCount()).toBe(0)
})

test('returns no distance if a coordinate is missing or the service fails', async () => {
  // 0.1 degrees of latitude, with a tolerance of 5 m because of the -1.
  expect(await distanceBetween(here, there)).toBeCloseTo(11119, -1)
  const distance = vi.spyOn(locationService, 'distance')
  expect(await distanceBetween(here, { latitude: 22.6, longitude: null })).toBeNull()
  // The missing longitude is noticed before the service is asked.
  expect(distance).not.toHaveBeenCalled()
  // Until here the spy passed calls on. From now on the service fails, which must give null
  // instead of an error.
  distance.mockRejectedValue(new Error('out of order'))
  expect(await distanceBetween(here, there)).toBeNull()
})
