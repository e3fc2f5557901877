/*
 * Builds the starting list of repairs: a few hand-made cases that differ in state, people and
 * dates, then a thousand for hydrants. They all pass through one inner builder, whose running
 * number supplies the id and rotates the default values. Inserting a repair in the middle
 * therefore shifts the ids and defaults of those after it. Dates are computed relative to the
 * moment of the call.
 */
import { assets, hydrants } from './assets.ts'
import { atHour } from './times.ts'

/** `forReporter` and `forManager` are finished repairs that one of them has to accept. */
export const State = { untaken: 0, inRepair: 1, forReporter: 2, forManager: 3, accepted: 4 }

export interface Repair {
  id: string
  assetCode: string
  faultTypeId: string
  urgency: number
  remark: string
  /** Addresses, separated by commas. */
  filePath: string
  appointTime: string | null
  appointEndTime: string | null
  userGroupId: string | null
  /**
   * Numeric forms of user ids, whereas createUserId and finishUserId stay strings, so convert
   * before comparing them.
   */
  maintIds: number[]
  state: number
  createUserId: string
  createTime: string
  finishUserId?: string
  liveRemark?: string
  liveImg?: string
  checkRemark?: string
}

/**
 * Eight zeros after each prefix give eleven digits, which survive the conversion to a number and
 * back.
 */
const [worker, manager, director, busyWorker] = ['138', '139', '137', '136'].map(
  (start) => `${start}00000000`,
)

const remarks = [
  '泵体底部渗水，地面已有积水，旁边是配电箱，请先断电再处理。',
  '启动时有明显异响，持续十几秒后停机。\n上周换过轴承，怀疑没有装正。',
  '',
  '业主反映夜里水压不足，白天检查时正常。',
]

export function sampleRepairs(): Repair[] {
  let last = 1000
  const repair = (changes: Partial<Repair>): Repair => {
    // The first call gets index 0 but id R1001, because last has already grown when the id is
    // built. The second gets index 1, R1002, urgency 2 and no picture. Changes are spread last and
    // override these defaults.
    const index = last++ - 1000
    return {
      id: `R${last}`,
      assetCode: assets[index % 2].assetCode,
      faultTypeId: `fault${(index % 5) + 1}`,
      urgency: (index % 3) + 1,
      remark: remarks[index % remarks.length],
      filePath: index % 2 ? '' : `/api/picture/800x600-fault${index % 7}`,
      appointTime: atHour(0, 9),
      appointEndTime: atHour(0, 23, 30),
      userGroupId: 'team1',
      maintIds: [Number(worker)],
      state: State.inRepair,
      createUserId: manager,
      createTime: atHour(-1, 16, 20),
      ...changes,
    }
  }
  // Leaves the state to the caller, since a finished repair may be waiting for acceptance or
  // already accepted.
  const finishedBy = (userId: string) => ({
    liveRemark: '已更换密封圈，试运行三十分钟无渗漏。',
    liveImg: '/api/picture/800x600-repaired',
    maintIds: [Number(userId)],
    finishUserId: userId,
  })
  // The second entry ended yesterday while still in repair. Hydrant index 30 falls on day 30 % 29
  // = 1, tomorrow, from 08:00 to 10:00.
  return [
    repair({}),
    repair({ appointTime: atHour(-2, 9), appointEndTime: atHour(-1, 18) }),
    repair({ ...finishedBy(worker), state: State.forReporter }),
    repair({ ...finishedBy(busyWorker), state: State.forReporter, createUserId: worker }),
    repair({ ...finishedBy(worker), state: State.forReporter, createUserId: director }),
    repair({ ...finishedBy(worker), state: State.accepted }),
    repair({ assetCode: 'DOOR01', state: State.untaken, maintIds: [] }),
    ...Array.from({ length: 1000 }, (_, index) =>
      repair({
        assetCode: hydrants[index % hydrants.length].assetCode,
        remark: '阀门渗水，地面湿滑。',
        maintIds: [Number(busyWorker)],
        appointTime: atHour(index % 29, 8 + (index % 10)),
        appointEndTime: atHour(index % 29, 10 + (index % 10)),
      }),
    ),
  ]
}
