import { DeliveryMethod } from '../orderRequests'

export const Mode = { pickup: 0, delivery: 1 } as const

/**
 * How a shop's food can be had, by the codes that it lists: how the checkout begins, whether that can be changed, and
 * whose times are offered. None where the shop offers nothing that the app knows.
 */
export function offeredModes(methods: string | null) {
  const codes = (methods ?? '').split(',').toSorted().join()
  const { delivery, pickup } = DeliveryMethod
  if (codes === '1,3' || methods === '1,2,3') return { mode: Mode.pickup, isFixed: false, timesOf: delivery }
  if (codes.includes('1')) return { mode: Mode.delivery, isFixed: true, timesOf: delivery }
  if (codes.includes('3')) return { mode: Mode.pickup, isFixed: true, timesOf: pickup }
  return null
}
