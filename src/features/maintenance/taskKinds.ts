/** Kinds of tasks, with their numbers in requests and links. */
export const MaintenanceType = { patrol: 0, correct: 1, repair: 2, upkeep: 3 } as const
export type MaintenanceType = (typeof MaintenanceType)[keyof typeof MaintenanceType]

export const workerActions = ['巡检', '整改', '维修', '保养']

export function parseMaintenanceType(value: unknown): MaintenanceType | null {
  const number = typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value
  return Object.values(MaintenanceType).find((kind) => kind === number) ?? null
}
