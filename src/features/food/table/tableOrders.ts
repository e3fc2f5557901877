import { amount, lenient, list, record, text, type Amount, type RecordOf } from '@/data/records'
import { fetchNewestOrders } from '@/features/orders/list/totalOrders'
import { OrderStatus } from '@/features/orders/orderStatus'
import { OrderType } from '@/features/orders/orderTypes'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from '../foodPlace'
import { FoodItem } from '../foodRecords'
import { createFoodOrder, DeliveryMethod } from '../orderRequests'

/** The unpaid dishes of a table. */
export const DineInOrder = record({
  items: list(FoodItem),
  tableNo: lenient(text),
  totalPrice: lenient(amount),
})
export type DineInOrder = RecordOf<typeof DineInOrder>

const deliveryMethod = DeliveryMethod.delivery

export const fetchTableOrder = ({ shopId, secretKey }: FoodPlace, quiet = false) =>
  apiPost('/v1/food/order/getOrder', {
    data: { shopId, isEatInShop: true },
    secretKey,
    quiet,
    read: (json) => DineInOrder.read(json) ?? DineInOrder.make(),
  })

export const appendDishesToTableOrder = ({ shopId, secretKey }: FoodPlace, items: readonly FoodItem[]) =>
  apiPost('/v1/food/order/appendFood', { data: { shopId, deliveryMethod, items }, secretKey })

export const reopenTableOrder = ({ shopId, secretKey }: FoodPlace) =>
  apiPost('/v1/food/order/incrAppend', { data: { shopId }, secretKey })

/** Bills the whole order of the table. */
export const createTableBill = ({ shopId, secretKey }: FoodPlace, total: Amount | null) =>
  sendUnlessThere<string | null>(['table bill', shopId, secretKey, total], {
    send: () => createFoodOrder({ shopId, deliveryMethod, items: [], isEatInShop: true }, secretKey),
    // Another diner may have opened the same bill earlier.
    async find() {
      const bill = (await fetchNewestOrders(OrderType.dineIn)).find(
        ({ originState, snapshot }) =>
          originState === OrderStatus.awaitingPayment &&
          String(snapshot.shopId) === shopId &&
          Math.abs(Number(snapshot.totalAmount) - Number(total)) < 0.005,
      )
      return bill?.orderNo
    },
  }).finally(markPaidListsStale)
