import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [scenic, tickets, restaurants, restaurant, purchase] = routes(
  { path: '/scenicDetail', page: comingPage },
  { path: '/scenicCheckout', page: comingPage, guarded: true },
  { path: '/restaurantList', page: () => import('./restaurants/list/RestaurantListPage.vue') },
  { path: '/restaurantDetail', page: () => import('./restaurants/RestaurantDetailPage.vue') },
  {
    path: '/restaurantOrderConfirm',
    page: () => import('./purchase/RestaurantOrderConfirmPage.vue'),
    guarded: true,
  },
)
export const merchantRoutes = [scenic, tickets, restaurants, restaurant, purchase]

export const openScenicSpot = (id: string | null) => scenic.open({ id })
export const openScenicCheckout = (id: string | null) => tickets.open({ id })
export const openRestaurant = (id: string | null) => restaurant.open({ id })

export const openPackagePurchase = (id: string | null) => purchase.open({ id, type: 'package' })
export const openVoucherPurchase = (id: string | null) => purchase.open({ id, type: 'coupon' })
