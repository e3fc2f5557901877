import { myCouponPage } from '@/features/coupons/routes'
import type { Route } from '@/framework/navigation/routes'
import * as requests from './orderRequests'
import { orderPages } from './routes'

export const OrderType = {
  activity: 1,
  goods: 3,
  restaurant: 9,
  coupon: 13,
  course: 15,
  scenic: 17,
  zone: 30,
  takeout: 71,
  dineIn: 72,
} as const

/** List rows and detail pages have these fields. */
export interface OrderHandle {
  orderType: number | null
  orderNo: string | null
  /** Unique only among orders of the same type. */
  orderId: string | null
}
type Key = 'orderNo' | 'orderId'

interface OrderKind {
  label: string
  page: Route
  /** Field that the page takes as its `orderNo` parameter. Default: `orderNo`. */
  pageKey?: Key
  cancel?: (key: string) => Promise<void>
  refund?: (key: string) => Promise<void>
  /** Field that `cancel` and `refund` take. Default: `orderNo`. */
  requestKey?: Key
}

const food = {
  page: orderPages.food,
  cancel: requests.cancelFoodOrder,
  refund: requests.requestFoodOrderRefund,
  requestKey: 'orderId',
} as const

const kinds: Record<number, OrderKind | undefined> = {
  [OrderType.activity]: {
    label: '活动订单',
    page: orderPages.activity,
    cancel: requests.cancelActivityOrder,
    refund: requests.applyActivityOrderRefund,
  },
  [OrderType.goods]: {
    label: '商城订单',
    page: orderPages.goods,
    cancel: requests.cancelShopOrder,
    refund: requests.applyShopOrderRefund,
  },
  [OrderType.restaurant]: {
    label: '美食订单',
    page: orderPages.restaurant,
    cancel: requests.cancelRestaurantOrder,
    refund: requests.refundRestaurantOrder,
  },
  [OrderType.coupon]: { label: '卡券订单', page: myCouponPage },
  [OrderType.scenic]: {
    label: '畅玩订单',
    page: orderPages.scenic,
    cancel: requests.cancelScenicOrder,
    refund: requests.refundScenicOrder,
  },
  [OrderType.zone]: {
    label: 'Zod订单',
    page: orderPages.zone,
    pageKey: 'orderId',
    cancel: requests.cancelZoneOrder,
    refund: requests.applyZoneOrderRefund,
  },
  [OrderType.takeout]: { label: '外卖订单', ...food },
  [OrderType.dineIn]: { label: '堂食订单', ...food },
}

export const orderKind = (orderType: number | null) => kinds[orderType ?? 0]

export async function openOrderDetail(order: OrderHandle) {
  const kind = orderKind(order.orderType)
  const key = order[kind?.pageKey ?? 'orderNo']
  return kind && key ? kind.page.open({ orderNo: key }) : null
}
