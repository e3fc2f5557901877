import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from '../foodPlace'
import { FoodCart, type FoodItem } from '../foodRecords'

export const CartOperation = { set: 0, add: 1 } as const
type CartOperation = (typeof CartOperation)[keyof typeof CartOperation]

export const fetchFoodCart = ({ shopId, isEatInShop, secretKey }: FoodPlace, quiet = false) =>
  apiPost('/v1/food/cart/get', { data: { shopId, isEatInShop }, secretKey, quiet, read: FoodCart })

export const addToFoodCart = (
  { shopId, isEatInShop, secretKey }: FoodPlace,
  item: FoodItem,
  op: CartOperation,
  repeatable = false,
) =>
  apiPost('/v1/food/cart/add', {
    data: { item, op, shopId, ...(isEatInShop && { isEatInShop }) },
    secretKey,
    repeatable,
  })

export const clearFoodCart = ({ shopId, isEatInShop, secretKey }: FoodPlace) =>
  apiPost('/v1/food/cart/clear', { data: { shopId, isEatInShop }, secretKey, repeatable: !isEatInShop })
