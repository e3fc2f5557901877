/*
 * Tests whether a user counts as being near a place, with permission, lifecycle and location
 * client replaced. Each test sets `permission` and `fix` to choose what the phone reports, and
 * calls `enter` to act out a return to the app. `start` counts the searches.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toasts } from '@/framework/overlays/testToasts'
import { locationService, type LocationFix } from '@/platform/location'
import { permissions, type PermissionStatus } from '@/platform/permissions'
import { shell, type Lifecycle } from '@/platform/shell'
import { RangeCheck } from './RangeCheck'

const lesson = { latitude: 22.5, longitude: 114 }
/**
 * 0.001 degrees of latitude are about 111 m, which lies between the limits of 100 and 200 used
 * below.
 */
const nearby = { latitude: 22.501, longitude: 114 }

let permission: PermissionStatus
let fix: LocationFix | null
const start = vi.fn()
let enter: (state: Lifecycle) => void

beforeEach(() => {
  permission = 'granted'
  fix = nearby
  start.mockClear()
  vi.spyOn(permissions, 'status').mockImplementation(async () => permission)
  vi.spyOn(shell, 'onLifecycle').mockImplementation((handler) => {
    enter = handler
    return () => {}
  })
  vi.spyOn(locationService, 'createClient').mockImplementation(() => {
    let report: (fix: LocationFix) => void
    return {
      setOptions: async () => true,
      onFix: (handler) => void (report = handler),
      // Reports the position while starting, or fails as a phone without a signal might.
      start: async () => (start(), fix ? report(fix) : Promise.reject(new Error('no fix'))),
      stop: async () => true,
    }
  })
})

test('locates the user once, even if the place changes', async () => {
  const range = new RangeCheck()
  expect(range.isWithin(200)).toBeNull()
  await range.start(lesson)
  // A missing radius counts as 0, so it is false even this close.
  expect([range.isWithin(200), range.isWithin(100), range.isWithin(null)]).toEqual([true, false, false])
  await range.start({ latitude: 22.51, longitude: 114 })
  // The new place is 0.009 degrees from the same position, about 1000 m. Only the distance is
  // calculated again.
  expect([range.isWithin(200), range.isWithin(1100)]).toEqual([false, true])
  expect(start).toHaveBeenCalledOnce()
  range.stop()
})

test('locates the user again after a tap, or when they return with the permission', async () => {
  fix = null
  const range = new RangeCheck()
  await range.start(lesson)
  expect(toasts.at(-1)).toBe('无法获取当前位置，请检查定位设置')

  permission = 'denied'
  enter('resumed')
  await range.locate('check')
  // Still the one search from `start`: without the permission, neither attempt reaches the client.
  expect(start).toHaveBeenCalledOnce()

  permission = 'granted'
  fix = nearby
  enter('resumed')
  await expect.poll(() => range.isWithin(200)).toBe(true)
  range.stop()
})

test('requests the precise position on the second attempt', async () => {
  const request = vi.spyOn(permissions, 'request').mockResolvedValue('permanentlyDenied')
  const range = new RangeCheck()
  await range.start(lesson)
  // `start` had no position yet, and precision is requested only once there is one.
  expect(request).not.toHaveBeenCalled()
  await range.locate()
  expect(request).toHaveBeenCalledWith('preciseLocation')
  // The refusal brings a message, but the search goes on.
  expect([range.isWithin(200), toasts.at(-1)]).toEqual([true, '请在设置中允许使用精确位置'])
  range.stop()
})

test('shows no toast after the page has closed', async () => {
  fix = null
  const range = new RangeCheck()
  const located = range.start(lesson)
  // Called while the search is still running, before its failure could be shown.
  range.stop()
  await located
  expect(toasts).toEqual([])
})
