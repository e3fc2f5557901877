/*
 * Holds one sample upkeep for each state, shows its details, records its completion and offers the
 * unfinished ones as tasks. Completion changes the stored object in place, so the upkeep
 * disappears from the task list on the next request.
 */
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { inWorld } from '../world.ts'
import { assets } from './assets.ts'
import { assetResponse } from './repairs.ts'
import { note } from './taskLog.ts'
import type { TaskSource } from './tasks.ts'
import { atHour } from './times.ts'

const State = { waiting: 1, done: 2, disabled: 3, overdue: 4 }

const plans = [
  { maintainTypeDesc: '季度保养', remark: '清洗滤网，检查皮带与轴承，补充润滑脂，记录运行电流。' },
  { maintainTypeDesc: '年度保养', remark: '' },
]

/**
 * State 1 gives U1 with assets[2], today from 13:00 to 17:00. State 4 gives U4 with assets[5],
 * starting four days ago and ending three days ago, so assets needs at least six entries.
 */
const upkeepsOf = inWorld(() =>
  Object.values(State).map((state, index) => ({
    id: `U${index + 1}`,
    state,
    asset: assets[index + 2],
    plan: plans[index % 2],
    startTime: atHour(state === State.overdue ? -4 : 0, 13),
    endTime: atHour(state === State.overdue ? -3 : 0, 17),
    workers: ['13800000000'],
    remark: '',
    filePath: '',
  })),
)

/**
 * Throws for an unknown id, so callers can use the result without a check.
 */
function findUpkeep({ world, body }: Call) {
  const upkeep = upkeepsOf(world).find(({ id }) => id === body.id)
  if (!upkeep) throw new Refusal(500, '工单不存在')
  return upkeep
}

const isOpen = ({ state }: { state: number }) => state === State.waiting || state === State.overdue

export const upkeepRoutes: Routes = {
  'POST /v2/asset/maintain/order/info': (call) => {
    const { asset, plan, ...upkeep } = findUpkeep(call)
    return {
      ...upkeep,
      assetId: asset.id,
      assetInfo: assetResponse(call.world, asset.assetCode),
      assetMaintainPlan: plan,
    }
  },
  'POST /v2/asset/maintain/order/update': (call) => {
    const upkeep = findUpkeep(call)
    // Tested before anything is written, so a second submission can't replace the first result.
    // Overdue upkeeps still pass; disabled ones don't.
    if (!isOpen(upkeep)) throw new Refusal(500, '该工单已有保养结果')
    const { remark, filePath } = call.body
    const { userId, nickName } = signedIn(call)
    const author = { updateUserId: userId, updateUserName: nickName }
    // Copies just the two named fields from the body, so a request can't change the id or the
    // workers.
    Object.assign(upkeep, { remark, filePath, ...author, state: State.done })
    note(call.world, upkeep.id, userId, '保养完成', remark)
  },
}

/**
 * Overdue follows from the stored state, not from the clock. Without isToAccept these tasks never
 * enter the acceptance list.
 */
export const upkeepTasks: TaskSource = (world) =>
  upkeepsOf(world)
    .filter(isOpen)
    .map(({ id, asset, plan, startTime, endTime, state, workers }) => ({
      id,
      type: 3,
      name: `${asset.assetName}：${plan.maintainTypeDesc}`,
      createTime: startTime,
      start: startTime,
      end: endTime,
      isOverdue: state === State.overdue,
      people: workers,
    }))
