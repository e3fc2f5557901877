import { pages } from '@/framework/navigation/pageStack'

/** The kinds of orders, by the server's numbers. */
export const OrderType = {
  activity: 1,
  goods: 3,
  restaurant: 9,
  coupon: 13,
  scenic: 17,
  zone: 30,
  takeout: 71,
  dineIn: 72,
} as const

interface OrderKind {
  label: string
  /** The page of one order. */
  route: string
}

export const orderKinds: Record<number, OrderKind | undefined> = {
  [OrderType.activity]: { label: '活动订单', route: '/orderDetailOfActivity' },
  [OrderType.goods]: { label: '商城订单', route: '/orderDetailOfMall' },
  [OrderType.restaurant]: { label: '美食订单', route: '/orderDetailOfRestaurant' },
  [OrderType.coupon]: { label: '卡券订单', route: '/myCouponDetail' },
  [OrderType.scenic]: { label: '畅玩订单', route: '/orderDetailOfScenic' },
  [OrderType.zone]: { label: 'Zod订单', route: '/orderDetailOfZone' },
  [OrderType.takeout]: { label: '外卖订单', route: '/orderDetailOfFoodTakeout' },
  [OrderType.dineIn]: { label: '堂食订单', route: '/orderDetailOfFoodTakeout' },
}

/** Opens the page of an order; gives what it is closed with. */
export async function openOrderDetail(id: string | null, orderType: number | null) {
  const kind = orderKinds[orderType ?? 0]
  return kind && id ? pages.open(kind.route, { parameters: { orderNo: id } }) : null
}
