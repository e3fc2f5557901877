import { OrderType } from './orderTypes'

export const OrderStatus = {
  cancelled: 0,
  awaitingPayment: 1,
  usable: 2,
  accepted: 3,
  underway: 4,
  refunding: 6,
  refunded: 7,
  expired: 8,
  partlyUsed: 10,
  awaitingReview: 11,
} as const

type Mark = 'await' | 'time' | 'ok' | 'close'

const statuses: Record<number, [text: string, mark: Mark] | undefined> = {
  [-1]: ['未知', 'close'],
  0: ['已取消', 'close'],
  1: ['待支付', 'await'],
  2: ['待使用', 'time'],
  3: ['商家已接单', 'time'],
  4: ['进行中', 'time'],
  5: ['已完成', 'ok'],
  6: ['退款中', 'time'],
  7: ['已退款', 'ok'],
  8: ['超时未支付', 'close'],
  9: ['已核销', 'ok'],
  10: ['部分核销', 'close'],
  11: ['待评价', 'ok'],
  12: ['已失效', 'close'],
  13: ['已赠出', 'close'],
  14: ['部分退款', 'close'],
  15: ['待审核', 'time'],
}

const isDelivered = (orderType: number | null) =>
  orderType === OrderType.goods || orderType === OrderType.takeout

export function orderStatusText(status: number | null, orderType: number | null) {
  if (status === OrderStatus.underway && isDelivered(orderType)) return '配送中'
  return statuses[status ?? NaN]?.[0] ?? ''
}

export const orderStatusIcon = (status: number | null) =>
  `ic_order_status_${statuses[status ?? NaN]?.[1] ?? 'close'}.svg`
