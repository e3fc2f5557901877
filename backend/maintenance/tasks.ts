/*
 * Merges patrols, rectifications, repairs and upkeeps into one kind of task and answers the panel,
 * list and calendar requests from it. Every request asks the sources again, so nothing is stored
 * here and a changed state shows up in the next answer. Work still to be done and work waiting for
 * acceptance go to separate lists.
 */
import { pageOf, signedIn, type Call, type Routes } from '../routes.ts'
import type { World } from '../world.ts'
import { patrolTasks, rectificationTasks } from './patrolRoutes.ts'
import { patrolPlans, upkeepPlans } from './plans.ts'
import { repairTasks } from './repairs.ts'
import { roleOf } from './staff.ts'
import { note } from './taskLog.ts'
import { upkeepTasks } from './upkeep.ts'

export interface Task {
  /** Id of the patrol, rectification, repair or upkeep. */
  id: string
  /** 0: patrol, 1: rectification, 2: repair, 3: upkeep. */
  type: number
  name: string
  createTime: string
  start: string | null
  end: string | null
  isOverdue: boolean
  /** User ids. */
  people: string[]
  /** The work is done and has to be accepted. */
  isToAccept?: boolean
}
export type TaskSource = (world: World) => Task[]

const sources: TaskSource[] = [patrolTasks, rectificationTasks, repairTasks, upkeepTasks]
const tasksOf = (world: World) => sources.flatMap((source) => source(world))

/**
 * A user with a nonzero role sees everybody's open work, others just the tasks that name them.
 * Finished work is left out here because checkWait lists it.
 */
function workFor(call: Call) {
  const { userId } = signedIn(call)
  return tasksOf(call.world).filter(
    ({ people, isToAccept }) => !isToAccept && (roleOf(userId) || people.includes(userId)),
  )
}

/**
 * Repair R1001 gets the id "task-R1001" and keeps "R1001" as pendingOrderNum, the id its own
 * module knows.
 */
const responseOf = ({ id, type, name, createTime, start, end }: Task) => ({
  id: `task-${id}`,
  pendingOrderNum: id,
  type,
  name,
  createTime,
  dueStartTime: start,
  dueEndTime: end,
})

export const taskRoutes: Routes = {
  'GET /v2/asset/panel/data': (call) => {
    const overdue = workFor(call).filter(({ isOverdue }) => isOverdue)
    const count = (kind: number) => overdue.filter(({ type }) => type === kind).length
    // The first two numbers count plans and are the same for each user; the timeouts depend on
    // whose work is visible.
    return {
      inspection: patrolPlans.length,
      maintain: upkeepPlans.length,
      timeoutInspection: count(0),
      timeoutRepairOrder: count(2),
      timeoutMaintain: count(3),
    }
  },
  'POST /v2/asset/pending/order/wait/page': (call) => {
    // The type comes as text, so "0" is truthy and selects patrols, while a missing or empty type
    // selects all kinds.
    const { timeout, type }: { timeout?: boolean; type?: string } = call.body.query ?? {}
    const found = workFor(call).filter(
      (task) => (!timeout || task.isOverdue) && (!type || task.type === Number(type)),
    )
    const page = pageOf(found, call.body)
    return { ...page, list: page.list.map(responseOf) }
  },
  'POST /v2/asset/pending/order/checkWait/list': (call) => {
    // Roles don't matter here: even an administrator has to be among the people of the task.
    const { userId } = signedIn(call)
    return tasksOf(call.world)
      .filter(({ people, isToAccept }) => isToAccept && people.includes(userId))
      .map(responseOf)
  },
  'POST /v2/assetUser/userCalendar': (call) => {
    const { startTime: from, endTime: to }: Record<string, string> = call.body
    // Keeps tasks that overlap the period; those without both times are dropped. Year-month-day
    // text sorts by date, so a task from 2026-03-05 to 2026-03-07 is found for 2026-03-06 alone.
    return workFor(call)
      .filter(({ start, end }) => start && end && start.slice(0, 10) <= to && end.slice(0, 10) >= from)
      .map(responseOf)
  },
  'POST /v2/asset/pending/urging': (call) => note(call.world, call.body.id, signedIn(call).userId, '催办'),
}
