import { DeliveryMethod } from '../orderRequests'

export const Mode = { pickup: 0, delivery: 1 } as const

/** `isFixed`: no other mode is offered. `timesOf`: the method whose time slots are offered. */
export function offeredModes(methods: string | null) {
  const codes = (methods ?? '').split(',').toSorted().join()
  const { delivery, pickup } = DeliveryMethod
  if (codes === '1,3' || methods === '1,2,3') return { mode: Mode.pickup, isFixed: false, timesOf: delivery }
  if (codes.includes('1')) return { mode: Mode.delivery, isFixed: true, timesOf: delivery }
  if (codes.includes('3')) return { mode: Mode.pickup, isFixed: true, timesOf: pickup }
  return null
}
