/*
 * Keeps a list of point records per user and derives balances, levels and the ranking of residents
 * from it. No total is stored: pointsOf adds up the records, so every change goes through
 * movePoints as a new record.
 */
import { isKnown, neighbours, residentsOf } from '../account/people.ts'
import { timeText } from '../orders/order.ts'
import { signedIn, type Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'

interface PointRecord {
  point: number
  remark: string
  createTime: string
}

const welcome: [point: number, remark: string] = [600, '新邻居入住礼']
const samples: [point: number, remark: string][] = [
  [20, '每日签到'],
  [300, '参加“澄川里河道清洁日”志愿服务，服务时长三小时，获得双倍积分奖励'],
  [-150, '兑换社区咖啡馆饮品券'],
  [10, '发布动态'],
  [600, '完成羽毛球初级班全部课程'],
  [-100, '捐赠给“旧书新读”读书会'],
  welcome,
]

/**
 * Gives a user's first records. Neighbours get one record by rank, the first 5180 - 360 = 4820
 * points; an unknown user gets the welcome points dated now; other known users get the samples,
 * 1280 in all.
 */
const recordsOf = eachInWorld((userId) => {
  const rank = neighbours.findIndex((neighbour) => neighbour.userId === userId) + 1
  const isNew = !rank && !isKnown(userId)
  if (isNew) return [{ point: welcome[0], remark: welcome[1], createTime: timeText(Date.now()) }]
  const records = rank ? [[5180 - 360 * rank, '社区活动'] as const] : samples
  return records.map(([point, remark], index): PointRecord => {
    // Seven samples run from day 28 back to day 10, newest first. An eighth would fall on day 7
    // and lose its second digit.
    const createTime = `2026-12-${28 - 3 * index} 09:3${index}:12`
    return { point, remark, createTime }
  })
})

export const levels = [0, 300, 800, 2000, 5000]
/**
 * Counts the thresholds reached: 1280 points pass 0, 300 and 800, which is level 3.
 */
export const levelOf = (points: number) => levels.filter((needed) => needed <= points).length

export const pointsOf = (world: World, userId: string) =>
  recordsOf(world, userId).reduce((sum, { point }) => sum + point, 0)

/**
 * Pass a negative point to spend. Nothing here checks the balance, and the newest record goes
 * first.
 */
export const movePoints = (world: World, userId: string, point: number, remark: string) =>
  void recordsOf(world, userId).unshift({ point, remark, createTime: timeText(Date.now()) })

export const pointRoutes: Routes = {
  'GET /v1/user/wallet/point/info': (call) => {
    const { userId, nickName: userName } = signedIn(call)
    const records = recordsOf(call.world, userId)
    // Splits the sign off into type. Ids count down to 1 at the oldest record, so a record keeps
    // its id when newer ones are put before it.
    const list = records.map(({ point, ...record }, index) => ({
      ...record,
      point: Math.abs(point),
      type: point > 0 ? 1 : 2,
      typeName: point > 0 ? '获得' : '使用',
      userPointId: records.length - index,
      userId,
      userName,
    }))
    return { myPoint: pointsOf(call.world, userId), list }
  },
  'GET /v1/user/wallet/point/rank': (call) => {
    const user = signedIn(call)
    const people = residentsOf(call.world)
      .map((person) => ({ person, point: pointsOf(call.world, person.userId) }))
      .sort((a, b) => b.point - a.point)
    const list = people.map(({ person: { nickName, avatarUrl }, point }, index) => {
      return { nickName, avatarUrl, point, rank: index + 1 }
    })
    // Compares objects, not ids; a user who isn't among the residents gets "0".
    const myRank = String(people.findIndex(({ person }) => person === user) + 1)
    return { list, count: list.length, myRank, myNickName: user.nickName, myAvatarUrl: user.avatarUrl }
  },
}
