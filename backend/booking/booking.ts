import type { Feature } from '../feature.ts'

export const booking: Feature = {
  links: { 场地详情: '/zoneDetail?zoneId=3' },
}
