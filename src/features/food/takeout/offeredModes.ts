import { DeliveryMethod } from '../orderRequests'

export const Mode = { pickup: 0, delivery: 1 } as const

/**
 * Reads a shop's delivery methods. Returns the initial mode, whether it is the only one, and the method whose times
 * are offered. Null without a known method.
 */
export function offeredModes(methods: string | null) {
  const codes = (methods ?? '').split(',').toSorted().join()
  const { delivery, pickup } = DeliveryMethod
  if (codes === '1,3' || methods === '1,2,3') return { mode: Mode.pickup, isFixed: false, timesOf: delivery }
  if (codes.includes('1')) return { mode: Mode.delivery, isFixed: true, timesOf: delivery }
  if (codes.includes('3')) return { mode: Mode.pickup, isFixed: true, timesOf: pickup }
  return null
}
