/** Where the food goes: to the user, or to one of the shop's tables. Each has a cart and an order of its own. */
export interface FoodPlace {
  shopId: string
  isEatInShop: boolean
  /** Of the table, whatever link the app has followed since. */
  secretKey?: string | null
}
