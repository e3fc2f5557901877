/*
 * Checks the rules for signing in and out of volunteer work through real requests. The helpers
 * move the clock before a request, so a test reads as a series of times.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
const volunteer = '13811112222'

function sign(kind: 'signIn' | 'signOut', time: string) {
  vi.setSystemTime(new Date(time))
  return as(volunteer)(`/v2/volunteer/participation/business/${kind}`, { address: null, inRange: true })
}

async function shown() {
  const { signIn, signOut } = await as(volunteer)('/v2/volunteer/participation/business/getTodaySignInfo')
  return [signIn?.workPeriod, signOut?.workPeriod]
}

test('counts a sign-out after midnight for the day of the sign-in', async () => {
  await sign('signIn', '2027-03-01 22:30')
  await sign('signOut', '2027-03-02 01:30')
  expect(await shown()).toEqual(['22:30', '01:30'])
  // By morning the night shift belongs to the day before, so today starts empty.
  vi.setSystemTime(new Date('2027-03-02 08:00'))
  expect(await shown()).toEqual([undefined, undefined])
  await sign('signIn', '2027-03-02 22:30')
  // The sign-in of 22:30 is still open after midnight.
  await expect(sign('signIn', '2027-03-03 01:30')).rejects.toThrow('请勿重复打卡')
})

test('accepts a sign-in on the day after a missing sign-out', async () => {
  await sign('signIn', '2027-03-01 09:00')
  await expect(sign('signOut', '2027-03-02 09:00')).rejects.toThrow('请先签到')
  await sign('signIn', '2027-03-02 09:00')
})

test('rewards four hours of service once', async () => {
  const points = []
  for (const day of ['2027-03-01', '2027-03-02', '2027-03-03']) {
    await sign('signIn', `${day} 09:00`)
    await sign('signOut', `${day} 12:00`)
    points.push((await as(volunteer)('/v1/user/wallet/point/info')).myPoint)
  }
  // Three hours a day make 3, 6 and 9 in total. The 30 points come when 6 passes four hours, and 9
  // adds none.
  expect(points).toEqual([600, 630, 630])
})
