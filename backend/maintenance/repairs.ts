/*
 * Takes a repair from report to acceptance. It waits as untaken until a worker is assigned, is
 * then in repair, and after the worker's result goes to the reporter and, if need be, to the
 * manager; a rejection sends it back into repair. Handlers change the stored repair in place and
 * log each step. The same state decides the asset's status and whose task list shows the repair.
 */
import { findOrAdd } from '../account/people.ts'
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { inWorld, type World } from '../world.ts'
import { findAsset } from './assets.ts'
import { sampleRepairs, State, type Repair } from './sampleRepairs.ts'
import { roleOf } from './staff.ts'
import { note } from './taskLog.ts'
import type { Task, TaskSource } from './tasks.ts'
import { formatTime } from './times.ts'

const manager = '13900000000'
const faults = ['漏水', '不通电', '异响', '无法启动', '外观破损'].map((content, index) => ({
  id: `fault${index + 1}`,
  content,
}))
const urgencies = ['一般', '紧急', '特急'].map((name, index) => ({ id: index + 1, name }))

/**
 * The samples get the log entries that the handlers would otherwise have written. The first
 * assigned worker stands as the one who finished.
 */
const repairsOf = inWorld((world) => {
  const repairs = sampleRepairs()
  for (const { id, createUserId, remark, createTime, maintIds, liveRemark } of repairs) {
    note(world, id, createUserId, '提交报修', remark, createTime)
    if (liveRemark) note(world, id, String(maintIds[0]), '维修完成', liveRemark)
  }
  return repairs
})

/**
 * `filter(Boolean)` drops blank pieces, so a missing value gives an empty list and not one blank
 * address.
 */
const split = (addresses = '') => addresses.split(',').filter(Boolean)
/**
 * `<=` relies on the numeric order of `State`: only repairs whose work is not done yet can be
 * overdue. Without an `appointEndTime` a repair is never overdue.
 */
const isOverdue = ({ state, appointEndTime }: Repair) =>
  state <= State.inRepair && !!appointEndTime && appointEndTime < formatTime(new Date())

/**
 * A repair that awaits acceptance still keeps its asset in repair; one that nobody has taken does
 * not. `findAsset` refuses an unknown code.
 */
export function assetResponse(world: World, code: string) {
  const isInRepair = repairsOf(world).some(
    ({ assetCode, state }) => assetCode === code && ![State.untaken, State.accepted].includes(state),
  )
  const [status, statusName] = isInRepair ? [2, '维修中'] : [1, '正常']
  return { ...findAsset(code), status, statusName }
}

/**
 * A repair stores ids and comma-separated addresses. The names and lists are worked out for each
 * response, along with the asset's current status.
 */
function responseOf({ world }: Call, repair: Repair) {
  const asset = assetResponse(world, repair.assetCode)
  return {
    ...repair,
    assetId: asset.id,
    assetName: asset.assetName,
    assetStatus: asset.status,
    assetStatusName: asset.statusName,
    faultTypeName: faults.find(({ id }) => id === repair.faultTypeId)?.content,
    urgencyName: urgencies.find(({ id }) => id === repair.urgency)?.name,
    createUserName: findOrAdd(world, repair.createUserId).nickName,
    finishUser: repair.finishUserId && findOrAdd(world, repair.finishUserId).nickName,
    reportId: repair.createUserId,
    checkUserId: manager,
    filePathUrl: split(repair.filePath),
    liveImgUrl: split(repair.liveImg),
    maintUserList: repair.maintIds.map((userId) => ({ userId })),
    repairCost: 0,
    type: 2,
    timeOut: isOverdue(repair),
  }
}

function findRepair({ world, body }: Call) {
  const repair = repairsOf(world).find(({ id }) => id === body.id)
  if (!repair) throw new Refusal(500, '工单不存在')
  return repair
}

/**
 * Undefined in all states but the two that await acceptance, so it also tells whether a repair
 * awaits acceptance at all.
 */
const accepterOf = ({ state, createUserId }: Repair) =>
  ({ [State.forReporter]: createUserId, [State.forManager]: manager })[state]

/**
 * Refuses everyone but the person whose turn it is. Since other states have no accepter, a repair
 * that is still in progress or already accepted is refused as well.
 */
function findToAccept(call: Call) {
  const repair = findRepair(call)
  if (accepterOf(repair) !== signedIn(call).userId) throw new Refusal(500, '工单已处理')
  return repair
}

export const repairRoutes: Routes = {
  'POST /v2/assetInfo/detailByCode': ({ world, body }) => assetResponse(world, body.assetCode),
  'POST /v2/asset/repair/order/emergencyLevel': () => urgencies,
  'POST /v2/asset/fault/type/list': () => faults,
  'POST /v2/asset/repair/order/detail': (call) => responseOf(call, findRepair(call)),
  /** A manager assigns a waiting repair by reporting the same fault with a worker. */
  'POST /v2/asset/repair/order/save': (call) => {
    const { userId } = signedIn(call)
    // `assetId` is split off because a repair refers to its asset by code.
    const { assetId, ...entered } = call.body as unknown as Repair & { assetId: string }
    const asset = findAsset(assetId)
    const repairs = repairsOf(call.world)
    const waiting = repairs.find(
      ({ state, assetCode, faultTypeId }) =>
        state === State.untaken && assetCode === asset.assetCode && faultTypeId === entered.faultTypeId,
    )
    // All three conditions are needed to assign the waiting repair. Otherwise, for example if a
    // user without a role reports the same fault again, a separate repair is added.
    if (waiting && entered.maintIds.length && roleOf(userId)) {
      const { maintIds, userGroupId, appointTime, appointEndTime } = entered
      // Only the assignment is taken over, so the original reporter, remark and creation time
      // stay. The reporter is still the first to accept the result.
      Object.assign(waiting, { maintIds, userGroupId, appointTime, appointEndTime, state: State.inRepair })
      return note(call.world, waiting.id, userId, '指派师傅')
    }
    const state = entered.maintIds.length ? State.inRepair : State.untaken
    // Counted before the new repair is added: with 7 repairs the next id is `R10007`. Ids stay
    // unique only as long as no repair is removed from the list.
    const id = `R${10_000 + repairs.length}`
    const createTime = formatTime(new Date())
    // The fields after `entered` override what was sent under the same names. New repairs go to
    // the front of the list.
    repairs.unshift({ ...entered, id, assetCode: asset.assetCode, state, createUserId: userId, createTime })
    note(call.world, id, userId, '提交报修', entered.remark)
  },
  /** The worker can submit a result again until it is accepted. */
  'POST /v2/asset/repair/order/finishOrder': (call) => {
    const { userId } = signedIn(call)
    const repair = findRepair(call)
    // A second result is allowed only from the worker who sent the first, and only until the
    // reporter has decided.
    const isOwn = repair.state === State.forReporter && repair.finishUserId === userId
    if (repair.state !== State.inRepair && !isOwn) throw new Refusal(500, '该工单已有维修结果')
    const { liveRemark, liveImg } = call.body
    Object.assign(repair, { liveRemark, liveImg, finishUserId: userId, state: State.forReporter })
    note(call.world, repair.id, userId, '维修完成', liveRemark)
  },
  /** If a worker has reported the fault, a manager has to accept the repair as well. */
  'POST /v2/asset/repair/order/checkAcceptOKOrder': (call) => {
    const { userId } = signedIn(call)
    const repair = findToAccept(call)
    // A reporter with a role completes the repair at once. For one without, it moves on to the
    // manager, whose acceptance then completes it.
    repair.state = roleOf(userId) ? State.accepted : State.forManager
    note(call.world, repair.id, userId, '验收通过')
  },
  'POST /v2/asset/repair/order/checkAcceptFailOrder': (call) => {
    const repair = findToAccept(call)
    // Either accepter can send the repair back. The next result starts with the reporter again,
    // even if the manager was the one who rejected it.
    repair.state = State.inRepair
    repair.checkRemark = call.body.checkRemark
    note(call.world, repair.id, signedIn(call).userId, '驳回', repair.checkRemark)
  },
}

/**
 * An untaken repair has no workers yet, so it stays with its reporter.
 */
const peopleOn = ({ state, createUserId, maintIds }: Repair) =>
  state === State.untaken ? [createUserId] : maintIds.map(String)

/**
 * Accepted repairs drop out. While acceptance is pending, the accepter takes the place of the
 * workers, so the task moves from one list to another as the state changes.
 */
export const repairTasks: TaskSource = (world) =>
  repairsOf(world).flatMap((repair): Task[] => {
    const { id, assetCode, state, createTime, appointTime, appointEndTime } = repair
    const accepter = accepterOf(repair)
    if (state === State.accepted) return []
    return [
      {
        id,
        type: 2,
        name: `${findAsset(assetCode).assetName}：${faults.find((fault) => fault.id === repair.faultTypeId)?.content ?? '报修'}`,
        createTime,
        // Without an appointment, the calendar shows the day of the report.
        start: appointTime ?? createTime,
        end: appointEndTime ?? appointTime ?? createTime,
        isOverdue: isOverdue(repair),
        people: accepter ? [accepter] : peopleOn(repair),
        isToAccept: !!accepter,
      },
    ]
  })
