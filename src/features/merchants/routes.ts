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

type KnownRestaurant = { id: string | null; coverImg?: string | null; name?: string | null }
export const openRestaurant = ({ id, coverImg: picture, name: title }: KnownRestaurant) =>
  merchantPages.restaurant.open({ id }, { preview: { picture, title } })
export const openPackagePurchase = (id: string | null) => merchantPages.purchase.open({ id, type: 'package' })
export const openVoucherPurchase = (id: string | null) => merchantPages.purchase.open({ id, type: 'coupon' })

type KnownSpot = { sourceId: string | null; pics?: string | null; name?: string | null }
export const openScenicSpot = ({ sourceId: id, pics: picture, name: title }: KnownSpot) =>
  merchantPages.spot.open({ id }, { preview: { picture, title } })
export const openScenicCheckout = (id: string | null) => merchantPages.tickets.open({ id })
