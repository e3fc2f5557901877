import { amount, lenient, list, record, text, type RecordOf } from '@/data/records'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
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
export const createTableBill = ({ shopId, secretKey }: FoodPlace) =>
  createFoodOrder({ shopId, deliveryMethod, items: [], isEatInShop: true }, secretKey).finally(
    markPaidListsStale,
  )
