import type { Feature } from '../feature.ts'

export const merchants: Feature = {
  links: { 餐厅: '/restaurantList', 景点: '/scenicList', 券包专区: '/couponList' },
}
