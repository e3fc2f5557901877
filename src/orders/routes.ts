import { routes } from '@/framework/navigation/routes'

const [list, invoices, scenic, restaurant, activity, zone, food, goods] = routes(
  { path: '/myOrder', page: () => import('./list/MyOrderPage.vue'), guarded: true },
  { path: '/invoiceList', page: () => import('./invoices/InvoiceListPage.vue'), guarded: true },
  {
    path: '/orderDetailOfScenic',
    page: () => import('./details/scenic/ScenicOrderDetailPage.vue'),
    guarded: true,
  },
  {
    path: '/orderDetailOfRestaurant',
    page: () => import('./details/restaurant/RestaurantOrderDetailPage.vue'),
    guarded: true,
  },
  {
    path: '/orderDetailOfActivity',
    page: () => import('./details/activity/ActivityOrderDetailPage.vue'),
    guarded: true,
  },
  {
    path: '/orderDetailOfZone',
    page: () => import('./details/zone/ZoneOrderDetailPage.vue'),
    guarded: true,
  },
  {
    path: '/orderDetailOfFoodTakeout',
    page: () => import('./details/food/FoodOrderDetailPage.vue'),
    guarded: true,
  },
  { path: '/orderDetailOfMall', page: () => import('./details/goods/ShopOrderDetailPage.vue') },
)
export const orderRoutes = [list, invoices, scenic, restaurant, activity, zone, food, goods]

/** The list of all orders, where a checkout ends too. */
export const myOrders = list
export const openMyOrders = (typeIndex = 0) => list.open({ typeIndex })

export const openActivityOrder = (orderNo: string | null) => activity.open({ orderNo })

/** The page of one order, by its kind. */
export const orderPages = { scenic, restaurant, activity, zone, food, goods }
