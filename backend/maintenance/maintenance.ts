import type { Feature } from '../feature.ts'

export const maintenance: Feature = {
  links: { 物业维护: '/maintenanceHome' },
}
