import { amount, id, list, record, required, text, whole, type RecordOf } from '@/data/records'
import { markGoodsCartChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { sendOnce } from '@/framework/sendOnce'
import type { Purchase } from '../routes'

/** So many of one kind of a product, in the cart or in an order. */
export const ShopCartItem = record({
  id,
  productId: id,
  productName: text,
  name: text,
  sku: text,
  skuId: id,
  skuImg: text,
  price: amount,
  count: whole,
  expressType: whole,
  /** Where it is fetched. */
  address: text,
})
export type ShopCartItem = RecordOf<typeof ShopCartItem>

/** What of the cart is from one shop. */
export const ShopCartShop = record({ shopId: id, shopName: text, cartList: list(ShopCartItem) })
export type ShopCartShop = RecordOf<typeof ShopCartShop>

export const fetchShopCart = () =>
  apiPost('/v2/shoppingcart/pageV3', {
    data: {},
    read: (json) => list(ShopCartShop).read(Array.isArray(json) ? json : []),
  })

/** How many lines there are. */
export const fetchShopCartCount = () =>
  apiGet('/v2/shoppingcart/count', { quiet: true, read: required(whole).read })

/** Puts something into the cart, or gives the line with that id its new count. */
const saveShopCartItem = ({ productId, skuId, count, expressType }: Purchase, id: string | null = null) =>
  apiPost('/v2/shoppingcart/saveOrUpdate', { data: { id, productId, skuId, count, expressType } })

async function countInCart({ productId, skuId, expressType }: Omit<Purchase, 'count'>) {
  const lines = (await fetchShopCart()).flatMap(({ cartList }) => cartList)
  const isSame = (line: ShopCartItem) =>
    line.productId === productId && line.skuId === skuId && line.expressType === expressType
  return lines.find(isSame)?.count ?? 0
}

/** Comes on top of what the cart holds of the same kind. */
export const addToCart = ({ count, ...kind }: Purchase) =>
  sendOnce<unknown>({
    thing: `in the cart: ${JSON.stringify(kind)}`,
    content: count,
    send: () => saveShopCartItem({ count, ...kind }),
    look: async () => {
      const held = await countInCart(kind)
      return held ? [{ says: `购物车中已有${held}件` }] : []
    },
    again: `再加${count}件`,
  }).finally(markGoodsCartChanged)

export const saveCount = ({ id, productId, skuId, count, expressType }: ShopCartItem) =>
  saveShopCartItem(
    { productId: productId ?? '', skuId: skuId ?? '', count: count ?? 0, expressType: expressType ?? -1 },
    id,
  )

export const deleteShopCartItems = (ids: string[]) =>
  apiPost('/v2/shoppingcart/delete', { data: { ids: ids.join() }, showLoading: true })
