import { amount, lenient, list, record, text, type RecordOf } from '@/data/records'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from '../foodPlace'
import { FoodItem } from '../foodRecords'
import { createFoodOrder, DeliveryMethod } from '../orderRequests'

/** What the people at a table have ordered and not paid yet. */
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

/** Sends the dishes to the kitchen. */
export const appendDishesToTableOrder = ({ shopId, secretKey }: FoodPlace, items: readonly FoodItem[]) =>
  apiPost('/v1/food/order/appendFood', { data: { shopId, deliveryMethod, items }, secretKey })

/** Lets the table choose more. */
export const reopenTableOrder = ({ shopId, secretKey }: FoodPlace) =>
  apiPost('/v1/food/order/incrAppend', { data: { shopId }, secretKey })

/** The number of the bill for all that the table has ordered, which is asked for anew: others may have ordered more. */
export const createTableBill = ({ shopId, secretKey }: FoodPlace) =>
  createFoodOrder({ shopId, deliveryMethod, items: [], isEatInShop: true }, secretKey).finally(
    markPaidListsStale,
  )
