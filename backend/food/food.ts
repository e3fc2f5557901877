import type { Feature } from '../feature.ts'

export const food: Feature = {
  links: { '71 号店 3 号桌点餐': '/orderFoodhome?id=71&secretKey=table3' },
}
