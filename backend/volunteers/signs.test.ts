import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { findOrAdd } from '../account/people.ts'
import { pointsOf } from '../points/points.ts'
import type { Call } from '../routes.ts'
import { World } from '../world.ts'
import { signRoutes } from './signs.ts'

const userId = '13811112222'
let world: World

beforeEach(() => {
  vi.useFakeTimers()
  world = new World(null as never)
})
afterEach(() => void vi.useRealTimers())

function sign(kind: 'signIn' | 'signOut', time: string) {
  vi.setSystemTime(new Date(time))
  const body = { address: null, inRange: true }
  const call = { world, user: findOrAdd(world, userId), body } as unknown as Call
  signRoutes[`POST /v2/volunteer/participation/business/${kind}`](call)
}

test('whoever is on duty over midnight signs out of the day on which they came', () => {
  sign('signIn', '2027-03-01 22:30')
  sign('signOut', '2027-03-02 01:30')
  sign('signIn', '2027-03-02 22:30')
  expect(() => sign('signIn', '2027-03-03 01:30')).toThrow('请勿重复打卡')
})

test('whoever has forgotten to sign out can come again the next day', () => {
  sign('signIn', '2027-03-01 09:00')
  expect(() => sign('signOut', '2027-03-02 09:00')).toThrow('请先签到')
  sign('signIn', '2027-03-02 09:00')
})

test('four hours of service bring their points once', () => {
  const points = ['2027-03-01', '2027-03-02', '2027-03-03'].map((day) => {
    sign('signIn', `${day} 09:00`)
    sign('signOut', `${day} 12:00`)
    return pointsOf(world, userId)
  })
  expect(points).toEqual([600, 630, 630])
})
