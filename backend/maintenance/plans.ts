/*
 * Generates sample plans for patrols and upkeep and serves each kind as a page and as a single
 * plan, to signed-in users only. Both kinds share their common fields and their two routes.
 */
import { pageOf, Refusal, signedIn, type Routes } from '../routes.ts'
import { assets } from './assets.ts'
import { atHour } from './times.ts'

const patrolNames = [
  '设备房日常巡检',
  '出入口与园区照明周检',
  '全区消火栓月度巡检',
  '电梯机房巡检',
  '屋面与外墙巡检',
]
const upkeepNames = [
  '生活水泵季度保养',
  '电梯半月保养',
  '配电房年度停电检修与低压开关柜除尘保养（需提前三天通知全体住户）',
]
const cycles = ['每天', '每周一次', '每月一次']

const day = (days: number) => atHour(days, 0).slice(0, 10)

/**
 * Status, cycle and dates are picked by the same remainder, so they vary together: index 1 has
 * status 0, is weekly and starts in 20 days. From index 5 on the names repeat with a number: index
 * 7 is the third patrol name with 第 2 期. The 5 is the length of `patrolNames`.
 */
const planAt = (name: string, index: number) => ({
  name: index < 5 ? name : `${name}（第 ${Math.floor(index / 5) + 1} 期）`,
  status: [1, 0, 2][index % 3],
  cycle: cycles[index % 3],
  startTime: day([-30, 20, -200][index % 3]),
  endTime: day([330, 380, -10][index % 3]),
  userGroupName: '工程一班',
})

/**
 * Leaving out up to three assets from the front gives the plans between six and three points.
 */
export const patrolPlans = Array.from({ length: 23 }, (_, index) => ({
  ...planAt(patrolNames[index % patrolNames.length], index),
  id: `XJ2026${String(index + 1).padStart(2, '0')}`,
  takeTime: '18:00',
  sequence: index % 2,
  remark: index % 4 ? null : '雨天先看地下车库的集水井。发现异常立即在群里说明，不要单独进入配电房。',
  inspectionPointList: assets
    .slice(index % 4)
    .map(({ assetCode, assetName }) => ({ pointNo: assetCode, pointName: assetName })),
}))

export const upkeepPlans = upkeepNames.map((name, index) => ({
  ...planAt(name, index),
  id: `BY2026${String(index + 1).padStart(2, '0')}`,
  maintainTypeDesc: '清洁、润滑、紧固、试运行',
  totalCost: '17:30',
  remark: '停机前在单元门口张贴通知。',
}))

const routesOf = (path: string, plans: { id: string }[]): Routes => ({
  // `&&` runs the sign-in check first and still returns the page.
  [`${path}/page`]: (call) => signedIn(call) && pageOf(plans, call.body),
  [`${path}/info`]: (call) => {
    signedIn(call)
    const plan = plans.find(({ id }) => id === call.body.id)
    if (!plan) throw new Refusal(500, '计划不存在')
    return plan
  },
})

export const planRoutes: Routes = {
  ...routesOf('POST /v2/asset/inspection/plan', patrolPlans),
  ...routesOf('POST /v2/asset/maintain/plan', upkeepPlans),
}
