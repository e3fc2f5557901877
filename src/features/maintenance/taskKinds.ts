/** What the staff's tasks are, by their number in requests and links. */
export const MaintenanceType = { patrol: 0, correct: 1, repair: 2, upkeep: 3 } as const
export type MaintenanceType = (typeof MaintenanceType)[keyof typeof MaintenanceType]

/** What a worker does with a task, by its kind. */
export const workerActions = ['巡检', '整改', '维修', '保养']

/** The kind that a number, or a text of one, stands for. */
export function parseMaintenanceType(value: unknown): MaintenanceType | null {
  const number = typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value
  return Object.values(MaintenanceType).find((kind) => kind === number) ?? null
}
