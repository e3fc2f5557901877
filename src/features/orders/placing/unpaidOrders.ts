import { withDecimal } from '@/data/amounts'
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
import { matches } from './matches'

export interface Wanted {
  orderType: number
  /** Fields of an order or of its lines that identify each thing: { activityId }, { skuId }, { zoneId, hour }. */
  things: object[]
  /** A second order isn't possible, so the dialog doesn't suggest one. */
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
  return [order, ...lines].some((record) => things.some((thing) => matches(record, thing)))
}

export async function findUnpaidOrder({ orderType, ...wanted }: Wanted): Promise<UnpaidOrder | undefined> {
  // A missing id would match every order.
  const things = wanted.things.filter((thing) => Object.values(thing).every(Boolean))
  if (!things.length) return
  const orders = await quietly(() => fetchNewestOrders(orderType))
  for (const order of orders) {
    if (order.originState !== OrderStatus.awaitingPayment || !isFor(order.snapshot, things)) continue
    const due = await quietly(() => fetchAmountDue(order.orderNo ?? ''))
    if (due !== null) return { order, due }
  }
}

/** Unpaid vouchers have no page, so they open the cashier. */
export async function offerUnpaidOrder({ order, due }: UnpaidOrder, page: PageRoute, isUnique?: boolean) {
  if (pages.current !== page) return
  const isVoucher = order.orderType === OrderType.coupon
  const isAccepted = await showConfirmDialog('你有一笔未支付的订单', {
    message: `${orderTitle(order)}\n¥${withDecimal(due)}`,
    confirmText: isVoucher ? '去支付' : '查看订单',
    cancelText: isUnique ? '取消' : '重新下单',
  })
  if (!isAccepted) return
  if (isVoucher) void openCashier(order.orderNo, { next: myCoupons, amount: due, inPlaceOf: page })
  else void openOrderDetail(order)
}
