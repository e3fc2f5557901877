import { isKnown, type User } from '../account/people.ts'
import { finishStep, Step } from '../community/tasks.ts'
import { daysFromNow, dayText } from '../days.ts'
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'

interface Sign {
  workPeriod: string
  address: string
  /** 1: irregular, for the reason in `stateName`. */
  state: number
  stateName: string
}
type Kind = 'signIn' | 'signOut'
type Day = Partial<Record<Kind, Sign>>

const project = {
  id: '9001',
  businessName: '澄川里邻里服务站值守',
  businessSubName: '为来办事的邻居指路、登记、倒一杯热水',
  latitude: '23.1064',
  longitude: '113.3245',
  serviceTime: 3,
}

const sign = (workPeriod: string, stateName = '', address = '澄川里邻里中心一楼服务台'): Sign => ({
  workPeriod,
  address,
  state: stateName ? 1 : 0,
  stateName,
})

/** Keyed by date. */
const daysOf = eachInWorld((userId) => {
  const days = new Map<string, Day>()
  if (!isKnown(userId)) return days
  for (let ago = 2; ago < 70; ago += 3) {
    const isForgotten = ago % 4 === 1
    const isFar = ago % 5 === 0
    days.set(dayText(daysFromNow(-ago)), {
      signIn: sign('08:56', isFar ? '迟到' : ''),
      signOut: isForgotten
        ? undefined
        : sign('12:03', isFar ? '范围外' : '', '广东省深圳市福田区澄川路 846 号河岸步道东段第三休息亭旁'),
    })
  }
  return days
})

const hour = 60 * 60_000

/** Whether yesterday's duty is still going on, or has ended after midnight within the last hour. */
function isUnderway(yesterday: string, today: string, { signIn, signOut }: Day) {
  if (!signIn) return false
  if (!signOut) return Date.now() - Date.parse(`${yesterday} ${signIn.workPeriod}`) < 12 * hour
  const isAfterMidnight = signOut.workPeriod < signIn.workPeriod
  return isAfterMidnight && Date.now() - Date.parse(`${today} ${signOut.workPeriod}`) < hour
}

function openDay(world: World, { userId }: User): Day {
  const days = daysOf(world, userId)
  const [yesterday, today] = [-1, 0].map((day) => dayText(daysFromNow(day)))
  const date = isUnderway(yesterday, today, days.get(yesterday) ?? {}) ? yesterday : today
  if (!days.has(date)) days.set(date, {})
  return days.get(date)!
}

const put = (kind: Kind) => (call: Call) => {
  const user = signedIn(call)
  const day = openDay(call.world, user)
  const { address, inRange } = call.body as unknown as { address: string | null; inRange: boolean }
  if (day[kind]) throw new Refusal(500, '请勿重复打卡')
  if (kind === 'signOut' && !day.signIn) throw new Refusal(500, '请先签到')
  if (kind === 'signIn' && !inRange) throw new Refusal(500, '当前未在打卡范围')
  day[kind] = sign(new Date().toTimeString().slice(0, 5), inRange ? '' : '范围外', address ?? '')
  const served = [...daysOf(call.world, user.userId).values()].filter(({ signOut }) => signOut)
  if (served.length * project.serviceTime >= 4) finishStep(call.world, user.userId, Step.service)
}

const isWhole = ({ signIn, signOut }: Day) => signIn?.state === 0 && signOut?.state === 0

export const signRoutes: Routes = {
  'GET /v2/volunteer/participation/business/getTodaySignInfo': (call) => {
    const user = signedIn(call)
    // Browsers report the real position, so the range covers the world. Only 何管家 has to be on the spot.
    const radius = user.userId === '13700000000' ? 100 : 30_000_000
    return { ...project, radius, ...openDay(call.world, user) }
  },
  'POST /v2/volunteer/participation/business/signIn': put('signIn'),
  'POST /v2/volunteer/participation/business/signOut': put('signOut'),
  'POST /v2/volunteer/participation/business/querySignStatistics': (call) =>
    [...daysOf(call.world, signedIn(call).userId)]
      .filter(([date, { signIn }]) => signIn && date.startsWith(call.body.dateMonth))
      .map(([date, day]) => ({ date, state: isWhole(day) ? 0 : 1 })),
  'POST /v2/volunteer/participation/business/querySignStatisticsDetail': (call) => {
    const day = daysOf(call.world, signedIn(call).userId).get(call.body.dateMonthDay)
    return day?.signIn ? [{ projectId: project.id, ...day }] : []
  },
}
