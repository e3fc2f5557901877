/*
 * Joins the restaurant, scenic and voucher routes into one feature; for equal keys the later
 * spread would win.
 */
import type { Feature } from '../feature.ts'
import { restaurantRoutes } from './restaurants.ts'
import { scenicRoutes } from './scenic.ts'
import { voucherRoutes } from './vouchers.ts'

export const merchants: Feature = {
  routes: { ...restaurantRoutes, ...scenicRoutes, ...voucherRoutes },
  links: { 餐厅: '/restaurantList', 景点: '/scenicList', 券包专区: '/couponList' },
}
