import { beforeEach, expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { locationService, type LocationClient, type LocationFix } from '@/platform/location'
import { permissions, type PermissionStatus } from '@/platform/permissions'
import { distanceBetween, locateOnce, stopLocationUpdates } from './locate'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

const here = { latitude: 22.5, longitude: 114 }
const there = { latitude: 22.6, longitude: 114 }

/** A client whose fixes come when the test says so. */
function quietClient() {
  let tell: (fix: LocationFix) => void
  const client: LocationClient = {
    setOptions: async () => true,
    onFix: (handler) => void (tell = handler),
    start: vi.fn(async () => {}),
    stop: vi.fn(async () => true),
  }
  return { client, fix: (fix: LocationFix) => tell(fix) }
}
const started = (client: LocationClient, times = 1) =>
  expect.poll(() => client.start).toHaveBeenCalledTimes(times)

beforeEach(async () => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  await KeyValueStore.open()
})

test.each<[PermissionStatus, boolean, PermissionEffort, PermissionStatus, boolean, string[]]>([
  ['granted', false, 'openSettings', 'denied', true, []],
  ['denied', false, 'openSettings', 'granted', false, []],
  ['denied', true, 'openSettings', 'granted', true, ['request']],
  ['denied', true, 'openSettings', 'permanentlyDenied', false, ['request', 'settings']],
  ['denied', true, 'ask', 'permanentlyDenied', false, ['request']],
  ['denied', true, 'check', 'granted', false, []],
])(
  'with the permission %s, the consent %s and the effort "%s", a user who says %s means %s',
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

test('the first fix counts, and ends the search', async () => {
  const { client, fix } = quietClient()
  const located = locateOnce(client)
  await started(client)
  fix(here)
  fix(there)
  expect(await located).toEqual(here)
  expect(client.stop).toHaveBeenCalledTimes(1)
})

test('a newer search ends the one before, which leaves the client alone', async () => {
  const { client, fix } = quietClient()
  const first = locateOnce(client)
  await started(client)
  const second = locateOnce(client)
  expect(await first).toBeNull()
  await started(client, 2)
  expect(client.stop).not.toHaveBeenCalled()
  fix(there)
  expect(await second).toEqual(there)
})

test('a search ends without a fix after 20 s, or when its page closes', async () => {
  vi.useFakeTimers()
  const { client } = quietClient()
  const located = locateOnce(client)
  await vi.advanceTimersByTimeAsync(19_900)
  expect(client.stop).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(await located).toBeNull()
  expect(client.stop).toHaveBeenCalled()

  const closed = locateOnce(client)
  await stopLocationUpdates(client)
  expect(await closed).toBeNull()
  expect(client.start).toHaveBeenCalledTimes(1)
  expect(vi.getTimerCount()).toBe(0)
})

test('a distance needs both points whole', async () => {
  expect(await distanceBetween(here, there)).toBeCloseTo(11119, -1)
  const distance = vi.spyOn(locationService, 'distance')
  expect(await distanceBetween(here, { latitude: 22.6, longitude: null })).toBeNull()
  expect(distance).not.toHaveBeenCalled()
  distance.mockRejectedValue(new Error('out of order'))
  expect(await distanceBetween(here, there)).toBeNull()
})
