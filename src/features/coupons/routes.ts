import { routes } from '@/framework/navigation/routes'

export const couponPages = routes({
  list: { path: '/myCouponList', page: () => import('./MyCouponListPage.vue'), guarded: true },
  detail: { path: '/myCouponDetail', page: () => import('./MyCouponDetailPage.vue'), guarded: true },
})

export const myCoupons = couponPages.list

export const myCouponPage = couponPages.detail
export const openMyCoupon = (orderNo: string | null) => couponPages.detail.open({ orderNo })
