import type { Feature } from '../feature.ts'

export const unions: Feature = {
  links: { 社团: '/unionsList' },
}
