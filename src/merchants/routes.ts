import { routes } from '@/framework/navigation/routes'

const [restaurants, restaurant, purchase, spots, spot, tickets, vouchers] = routes(
  { path: '/restaurantList', page: () => import('./restaurants/list/RestaurantListPage.vue') },
  { path: '/restaurantDetail', page: () => import('./restaurants/RestaurantDetailPage.vue') },
  {
    path: '/restaurantOrderConfirm',
    page: () => import('./purchase/RestaurantOrderConfirmPage.vue'),
    guarded: true,
  },
  { path: '/scenicList', page: () => import('./scenic/list/ScenicListPage.vue') },
  { path: '/scenicDetail', page: () => import('./scenic/ScenicDetailPage.vue') },
  {
    path: '/scenicCheckout',
    page: () => import('./scenic/checkout/ScenicCheckoutPage.vue'),
    guarded: true,
  },
  { path: '/couponList', page: () => import('./vouchers/VoucherPackPage.vue') },
)
export const merchantRoutes = [restaurants, restaurant, purchase, spots, spot, tickets, vouchers]

export const openRestaurant = (id: string | null) => restaurant.open({ id })
export const openPackagePurchase = (id: string | null) => purchase.open({ id, type: 'package' })
export const openVoucherPurchase = (id: string | null) => purchase.open({ id, type: 'coupon' })

export const openScenicSpot = (id: string | null) => spot.open({ id })
export const openScenicCheckout = (id: string | null) => tickets.open({ id })
