import { withTwoDecimals } from '@/data/amounts'
import { isJsonMap, type JsonMap } from '@/data/json'
import type { Amount } from '@/data/records'
import { myCoupons } from '@/features/coupons/routes'
import { fetchAmountDue } from '@/features/wallet/payments'
import { openCashier } from '@/features/wallet/routes'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { quietly } from '@/net/requestDefaults'
import { orderTitle } from '../list/orderSummary'
import { fetchNewestOrders, type TotalOrderRow } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { openOrderDetail, OrderType } from '../orderTypes'
import { saysSame } from './saysSame'

export interface Wanted {
  orderType: number
  /** What is bought, each as an order or a line of it names it: { activityId }, { skuId }, { zoneId, hour }. */
  things: object[]
  /** Nobody can order it again. */
  isUnique?: boolean
}

interface UnpaidOrder {
  order: TotalOrderRow
  due: Amount
}

function isFor(order: JsonMap, things: object[]) {
  const { productOrderList, items, showSessionNameList, zoneId } = order
  const hours = [showSessionNameList].flat().map((hour) => ({ zoneId, hour }))
  const lines = [productOrderList, items, hours].flat().filter(isJsonMap)
  return [order, ...lines].some((record) => things.some((thing) => saysSame(record, thing)))
}

/** The user's newest order for any of the same things that can still be paid. */
export async function findUnpaidOrder({ orderType, ...wanted }: Wanted): Promise<UnpaidOrder | undefined> {
  // Without an id it would be any order.
  const things = wanted.things.filter((thing) => Object.values(thing).every(Boolean))
  if (!things.length) return
  const orders = await quietly(() => fetchNewestOrders(orderType))
  for (const order of orders) {
    if (order.originState !== OrderStatus.awaitingPayment || !isFor(order.snapshot, things)) continue
    const due = await quietly(() => fetchAmountDue(order.orderNo ?? ''))
    if (due !== null) return { order, due }
  }
}

/** Leads to the order, which can be paid or cancelled there. Vouchers have no such page before they are paid. */
export async function offerUnpaidOrder({ order, due }: UnpaidOrder, page: PageRoute, isUnique?: boolean) {
  if (pages.current !== page) return
  const isVoucher = order.orderType === OrderType.coupon
  const isAccepted = await showConfirmDialog('你有一笔未支付的订单', {
    message: `${orderTitle(order)}\n¥${withTwoDecimals(due)}`,
    confirmText: isVoucher ? '去支付' : '查看订单',
    cancelText: isUnique ? '取消' : '重新下单',
  })
  if (!isAccepted) return
  if (isVoucher) void openCashier(order.orderNo, { next: myCoupons, amount: due, inPlaceOf: page })
  else void openOrderDetail(order)
}
