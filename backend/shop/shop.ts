import type { Feature } from '../feature.ts'

export const shop: Feature = {
  links: { 购物首页: '/shopHome' },
}
