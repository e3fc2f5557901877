/*
 * Holds the patrols and rectifications of a world, with sample data in various stages. Points are
 * shared objects: a rectification refers to the very point in its patrol, so a change through one
 * shows in the other. Whether a patrol is finished or overdue is worked out from its points and
 * end time, not stored.
 */
import { inWorld, type World } from '../world.ts'
import { assets, hydrants } from './assets.ts'
import { note } from './taskLog.ts'
import { atHour, formatTime } from './times.ts'

/** Results of an inspection. */
export const Found = { faulty: 0, normal: 1, skipped: 2, rectified: 3 }

export interface Point {
  id: string
  /** The code of the asset. */
  pointNo: string
  pointName: string
  /** Faults to look for, separated by commas. */
  pointContent: string
  /** Null until the point is inspected. */
  state: number | null
  content?: string
  filePath?: string
}

export interface Patrol {
  id: string
  planId: string
  planName: string
  cycle: string
  dueStartTime: string
  dueEndTime: string
  worker: string
  points: Point[]
}

/**
 * Open as long as `done` is missing.
 */
export interface Rectification {
  id: string
  point: Point
  createTime: string
  workers: string[]
  done?: { remark: string; filePath?: string; updateUserId?: string; updateUserName?: string }
}

const [worker, busyWorker] = ['13800000000', '13600000000']
const picture = (name: string) => `/api/picture/800x600-${name}`

/**
 * States are matched to places by position, and places beyond the end of the list stay
 * uninspected: 12 states for 60 hydrants leave 48 open. Point ids count from 1, so the second
 * asset of P1 is `P1-2`.
 */
const pointsAt = (patrolId: string, places: typeof assets, states: (number | null)[]) =>
  places.map(({ assetCode, assetName }, index): Point => {
    const state = states[index] ?? null
    const isFaulty = state === Found.faulty || state === Found.rectified
    return {
      id: `${patrolId}-${index + 1}`,
      pointNo: assetCode,
      pointName: assetName,
      pointContent: '外观有破损,运行有异响,仪表读数异常,周围有积水或杂物',
      state,
      content: isFaulty ? '运行有异响,周围有积水或杂物' : '',
      filePath: state === null ? undefined : picture(`${patrolId}-${index}`),
    }
  })

export const patrolsOf = inWorld((): Patrol[] => {
  const { faulty, normal, skipped, rectified } = Found
  // P1 shows each kind of result beside open points. P2 ended in the past with two of its three
  // points open, which makes it overdue.
  const patrols = [
    {
      id: 'P1',
      planId: 'XJ202601',
      planName: '设备房日常巡检',
      cycle: '每天',
      dueStartTime: atHour(0, 8),
      dueEndTime: atHour(0, 23, 30),
      worker,
      points: pointsAt('P1', assets, [null, faulty, null, rectified, normal, skipped]),
    },
    {
      id: 'P2',
      planId: 'XJ202602',
      planName: '出入口与照明周检',
      cycle: '每周一次',
      dueStartTime: atHour(-3, 9),
      dueEndTime: atHour(-1, 18),
      worker,
      points: pointsAt('P2', assets.slice(3), [normal]),
    },
    {
      id: 'P3',
      planId: 'XJ202603',
      planName: '全区消火栓月度巡检',
      cycle: '每月一次',
      dueStartTime: atHour(0, 9),
      dueEndTime: atHour(2, 18),
      worker: busyWorker,
      points: pointsAt('P3', hydrants, Array(12).fill(normal)),
    },
  ]
  return patrols
})

/**
 * A skipped or faulty point counts as inspected; only null keeps a patrol open. A patrol without
 * points would count as finished.
 */
export const isFinished = ({ points }: Patrol) => points.every(({ state }) => state !== null)
/**
 * The times are compared as text, which relies on both having the same format with the largest
 * unit first.
 */
export const isOverdue = (patrol: Patrol) => !isFinished(patrol) && patrol.dueEndTime < formatTime(new Date())

const sampleDone = { remark: '已紧固地脚螺栓并清理积水', filePath: picture('rectified') }

/**
 * The sample list follows from the sample results: in P1, point 2 is faulty and gives the open
 * `Z-P1-2`, while point 4 is rectified and gives `Z-P1-4` with `sampleDone`.
 */
export const rectificationsOf = inWorld((world) =>
  patrolsOf(world).flatMap(({ points, worker, dueStartTime }) =>
    points.flatMap((point): Rectification[] => {
      if (point.state !== Found.faulty && point.state !== Found.rectified) return []
      const done = point.state === Found.rectified ? sampleDone : undefined
      return [{ id: `Z-${point.id}`, point, createTime: dueStartTime, workers: [worker], done }]
    }),
  ),
)

/**
 * Uses the same `Z-` ids as the samples and stores the point itself, not a copy. `finder` only
 * appears in the log; the task goes to `workers`.
 */
export function askToRectify(world: World, point: Point, finder: string, workers: string[]) {
  const id = `Z-${point.id}`
  rectificationsOf(world).push({ id, point, createTime: formatTime(new Date()), workers })
  note(world, id, finder, '发现问题', point.content)
}
