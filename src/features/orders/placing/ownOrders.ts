import { isJsonMap } from '@/data/json'
import { withTwoDecimals } from '@/data/amounts'
import type { Amount } from '@/data/records'
import { fetchAmountDue } from '@/features/wallet/payments'
import { pages } from '@/framework/navigation/pageStack'
import ConfirmDialog from '@/framework/overlays/ConfirmDialog.vue'
import { describeOrder } from '../list/orderSummary'
import { fetchTotalOrders, type TotalOrderRow } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { saysSame } from './saysSame'

export interface Wanted {
  orderType: number
  /** What is bought, each as an order or a line of it names it: { activityId }, { skuId }, { zoneId, hour }. */
  things: object[]
}

/** The user's newest orders for any of the same things. */
export async function fetchOrdersFor({ orderType, things }: Wanted) {
  const query = { orderTypes: [orderType], summaryState: '' }
  const { list } = await fetchTotalOrders({ currentPage: 1, numPerPage: 20, query })
  return list.filter(({ snapshot }) => {
    const { productOrderList, items, showSessionNameList, zoneId } = snapshot
    const hours = [showSessionNameList].flat().map((hour) => ({ zoneId, hour }))
    const lines = [productOrderList, items, hours].flat().filter(isJsonMap)
    return [snapshot, ...lines].some((record) => things.some((thing) => saysSame(record, thing)))
  })
}

/** Those that can still be paid, with what they cost. */
export async function fetchUnpaidFor(wanted: Wanted) {
  const orders = (await fetchOrdersFor(wanted)).filter(
    ({ originState }) => originState === OrderStatus.awaitingPayment,
  )
  const asked = orders.map(async (order) => ({ order, due: await fetchAmountDue(order.orderNo ?? '') }))
  return (await Promise.all(asked)).filter((one): one is UnpaidOrder => one.due !== null)
}

interface UnpaidOrder {
  order: TotalOrderRow
  due: Amount
}

/** Whether the user goes on with an order that is there; undefined where they do nothing of the kind. */
export const askToPay = ({ order, due }: UnpaidOrder, cancelText?: string): Promise<unknown> =>
  pages.show(ConfirmDialog, {
    title: '你有一笔未支付的订单',
    message: `${describeOrder(order)}\n¥${withTwoDecimals(due)}`,
    confirmText: '去支付',
    cancelText,
  }).result
