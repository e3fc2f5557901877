/** A takeout shop, or one of a restaurant's tables. Each has its own cart and order. */
export interface FoodPlace {
  shopId: string
  isEatInShop: boolean
  /** Key of the table, which later links don't change. */
  secretKey?: string | null
}
