import { routes } from '@/framework/navigation/routes'

export const orderPages = routes({
  list: { path: '/myOrder', page: () => import('./list/MyOrderPage.vue'), guarded: true },
  invoices: { path: '/invoiceList', page: () => import('./invoices/InvoiceListPage.vue'), guarded: true },
  scenic: {
    path: '/orderDetailOfScenic',
    page: () => import('./details/scenic/ScenicOrderDetailPage.vue'),
    guarded: true,
  },
  restaurant: {
    path: '/orderDetailOfRestaurant',
    page: () => import('./details/restaurant/RestaurantOrderDetailPage.vue'),
    guarded: true,
  },
  activity: {
    path: '/orderDetailOfActivity',
    page: () => import('./details/activity/ActivityOrderDetailPage.vue'),
    guarded: true,
  },
  zone: {
    path: '/orderDetailOfZone',
    page: () => import('./details/zone/ZoneOrderDetailPage.vue'),
    guarded: true,
  },
  food: {
    path: '/orderDetailOfFoodTakeout',
    page: () => import('./details/food/FoodOrderDetailPage.vue'),
    guarded: true,
  },
  goods: { path: '/orderDetailOfMall', page: () => import('./details/goods/ShopOrderDetailPage.vue') },
})

export const myOrders = orderPages.list
export const openMyOrders = (typeIndex = 0) => orderPages.list.open({ typeIndex })

export const openActivityOrder = (orderNo: string | null) => orderPages.activity.open({ orderNo })
