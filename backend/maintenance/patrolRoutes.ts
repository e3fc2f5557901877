/*
 * Handles inspections and the rectifications that follow from faults, and lists the open ones of
 * both as tasks. A point starts without a result and receives one through `inspect`. A faulty
 * result creates a rectification for the assigned workers, and `rectify` later closes it and
 * updates the same point. Failed lookups end in a refusal, so handlers can rely on what they get.
 */
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import {
  askToRectify,
  Found,
  isOverdue,
  isFinished,
  patrolsOf,
  rectificationsOf,
  type Patrol,
  type Point,
  type Rectification,
} from './patrols.ts'
import { note } from './taskLog.ts'
import type { Task, TaskSource } from './tasks.ts'

function found<T>(item: T | undefined, refusal: string) {
  if (!item) throw new Refusal(500, refusal)
  return item
}

const findPatrol = ({ world }: Call, matches: (patrol: Patrol) => boolean) =>
  found(patrolsOf(world).find(matches), '巡检任务不存在')
const findRectification = ({ world }: Call, matches: (rectification: Rectification) => boolean) =>
  found(rectificationsOf(world).find(matches), '整改任务不存在')

/**
 * With a `taskId`, only that patrol is searched, whoever works on it and even if it is finished.
 * Without one, the caller's own unfinished patrols are searched, and the first point with the code
 * wins.
 */
function findPoint(call: Call) {
  const { userId } = signedIn(call)
  const { pointNo, taskId } = call.body
  const points = patrolsOf(call.world)
    .filter((patrol) => (taskId ? patrol.id === taskId : patrol.worker === userId && !isFinished(patrol)))
    .flatMap((patrol) => patrol.points)
  return found(
    points.find((point) => point.pointNo === pointNo),
    '这里不是本次巡检的巡检点',
  )
}

function inspect(call: Call) {
  const { userId, nickName } = signedIn(call)
  const {
    id,
    state,
    content,
    filePath,
    maintIds = [],
  } = call.body as unknown as Point & { maintIds?: number[] }
  // The request names only the point, so the patrol is found through it. It is needed for the log
  // entry.
  const patrol = findPatrol(call, ({ points }) => points.some((point) => point.id === id))
  const point = patrol.points.find((point) => point.id === id)!
  // A point takes one inspection result. These checks all come before the assignment, so a refusal
  // leaves the point unchanged.
  if (point.state !== null) throw new Refusal(500, '该巡检点已有结果')
  if (state === null) throw new Refusal(500, '请选择巡检结果')
  if (state === Found.faulty && !maintIds.length) throw new Refusal(500, '请指派整改的师傅')
  Object.assign(point, { state, content, filePath, updateUserId: userId, updateUserName: nickName })
  note(call.world, patrol.id, userId, `巡检：${point.pointName}`, content)
  // This has to follow the assignment, because the rectification's log entry reads
  // `point.content`. The ids arrive as numbers, while workers are kept as strings.
  if (state === Found.faulty) askToRectify(call.world, point, userId, maintIds.map(String))
}

/**
 * `resultId` is the id of the point, not of the rectification: `P1-2` leads to `Z-P1-2`.
 */
function rectify(call: Call) {
  const { userId, nickName } = signedIn(call)
  const { resultId, remark, filePath } = call.body as Record<string, string>
  const rectification = findRectification(call, ({ point }) => point.id === resultId)
  if (rectification.done) throw new Refusal(500, '该整改任务已完成')
  rectification.done = { remark, filePath, updateUserId: userId, updateUserName: nickName }
  // The patrol holds the same point object, so its details show the new state as well.
  rectification.point.state = Found.rectified
  note(call.world, rectification.id, userId, '整改完成', remark)
}

/**
 * While `done` is undefined, spreading it adds nothing. Afterwards it adds the remark, the picture
 * and who did the work.
 */
const rectificationResponse = ({ id, point, done }: Rectification) => ({
  id,
  pointName: point.pointName,
  pointNo: point.pointNo,
  resultId: point.id,
  resultContent: point.content,
  resultFilePath: point.filePath,
  state: done ? 1 : 0,
  ...done,
})

const path = 'POST /v2/asset/inspection'

export const patrolRoutes: Routes = {
  // `isOverdue` needs the points, so they are put back for the check and then sent as
  // `inspectionResultVOList`.
  [`${path}/mission/info`]: (call) => {
    const { points, ...patrol } = findPatrol(call, ({ id }) => id === call.body.id)
    const execResult = isOverdue({ points, ...patrol }) ? 4 : 0
    return { ...patrol, execResult, inspectionResultVOList: points }
  },
  [`${path}/result/detailByCode`]: findPoint,
  [`${path}/result/update`]: inspect,
  [`${path}/result/rectify`]: (call) =>
    rectificationResponse(findRectification(call, ({ id }) => id === call.body.id)),
  [`${path}/rectify/save`]: rectify,
}

export const patrolTasks: TaskSource = (world) =>
  patrolsOf(world)
    .filter((patrol) => !isFinished(patrol))
    .map((patrol): Task => ({
      id: patrol.id,
      type: 0,
      name: patrol.planName,
      createTime: patrol.dueStartTime,
      start: patrol.dueStartTime,
      end: patrol.dueEndTime,
      isOverdue: isOverdue(patrol),
      people: [patrol.worker],
    }))

/**
 * A rectification has no due time, so it starts and ends at its creation and is never overdue.
 */
export const rectificationTasks: TaskSource = (world) =>
  rectificationsOf(world)
    .filter(({ done }) => !done)
    .map(({ id, point, createTime, workers }): Task => ({
      id,
      type: 1,
      name: `整改：${point.pointName}`,
      createTime,
      start: createTime,
      end: createTime,
      isOverdue: false,
      people: workers,
    }))
