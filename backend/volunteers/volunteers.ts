import type { Feature } from '../feature.ts'

export const volunteers: Feature = {
  links: { 志愿服务: '/volunteerHome' },
}
