import { routes } from '@/framework/navigation/routes'

const [list, detail] = routes(
  { path: '/myCouponList', page: () => import('./MyCouponListPage.vue'), guarded: true },
  { path: '/myCouponDetail', page: () => import('./MyCouponDetailPage.vue'), guarded: true },
)
export const couponRoutes = [list, detail]

export const myCoupons = list

/** The page of one coupon, which is an order as well. */
export const myCouponPage = detail
export const openMyCoupon = (orderNo: string | null) => detail.open({ orderNo })
