import { id, list, record, text, type Amount, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import type { Purchase } from '@/features/orders/placing/placeOrder'
import type { FoodPlace } from './foodPlace'
import type { FoodItem } from './foodRecords'

export const DeliveryMethod = { delivery: 1, pickup: 3 } as const
export type DeliveryMethod = (typeof DeliveryMethod)[keyof typeof DeliveryMethod]

const DeliveryTimeSlot = record({ datetime: text, text })
export type DeliveryTimeSlot = RecordOf<typeof DeliveryTimeSlot>

const DeliveryTimeGroup = record({ children: list(DeliveryTimeSlot), text })
export type DeliveryTimeGroup = RecordOf<typeof DeliveryTimeGroup>

const PickupPoint = record({ id, name: text })
export type PickupPoint = RecordOf<typeof PickupPoint>

export const fetchDeliveryTimes = (shopId: string, type: DeliveryMethod) =>
  apiPost('/v1/food/times', { data: { shopId, type }, read: list(DeliveryTimeGroup).read })

export const fetchPickupPoints = (shopId: string) =>
  apiPost('/v1/food/pickup/list', { data: { shopId }, read: list(PickupPoint).read })

interface FoodOrderBody {
  shopId: string
  deliveryMethod: DeliveryMethod
  items: readonly FoodItem[]
  isEatInShop?: true
  remark?: string
  phone?: string
  userAddressId?: string | null
  deliveryDate?: string | null
  pickupId?: string | null
  pickupDate?: string | null
}

export const createFoodOrder = (body: FoodOrderBody, secretKey?: FoodPlace['secretKey']) =>
  apiPost('/v1/food/order/create', { data: body, secretKey, read: id.read })

/** `wishes` are the address and time, with the field names of an order's snapshot. */
export function takeoutPurchase(body: FoodOrderBody, wishes: object, amount: Amount): Purchase {
  const items = body.items.map(({ foodId, foodNumber, specNames }) => ({
    foodId,
    number: foodNumber,
    snapshot: { spec: specNames?.split('、') ?? [] },
  }))
  const content = { shopId: body.shopId, items, remark: body.remark, ...wishes }
  return { orderType: OrderType.takeout, body, content, amount }
}
