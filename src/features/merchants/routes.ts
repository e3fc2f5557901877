import { routes } from '@/framework/navigation/routes'

export const merchantPages = routes({
  restaurants: { path: '/restaurantList', page: () => import('./restaurants/list/RestaurantListPage.vue') },
  restaurant: { path: '/restaurantDetail', page: () => import('./restaurants/RestaurantDetailPage.vue') },
  purchase: {
    path: '/restaurantOrderConfirm',
    page: () => import('./purchase/RestaurantOrderConfirmPage.vue'),
    guarded: true,
  },
  spots: { path: '/scenicList', page: () => import('./scenic/list/ScenicListPage.vue') },
  spot: { path: '/scenicDetail', page: () => import('./scenic/ScenicDetailPage.vue') },
  tickets: {
    path: '/scenicCheckout',
    page: () => import('./scenic/checkout/ScenicCheckoutPage.vue'),
    guarded: true,
  },
  vouchers: { path: '/couponList', page: () => import('./vouchers/VoucherPackPage.vue') },
})

export const openRestaurant = (id: string | null) => merchantPages.restaurant.open({ id })
export const openPackagePurchase = (id: string | null) => merchantPages.purchase.open({ id, type: 'package' })
export const openVoucherPurchase = (id: string | null) => merchantPages.purchase.open({ id, type: 'coupon' })

export const openScenicSpot = (id: string | null) => merchantPages.spot.open({ id })
export const openScenicCheckout = (id: string | null) => merchantPages.tickets.open({ id })
