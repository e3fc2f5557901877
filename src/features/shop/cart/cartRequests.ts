import { amount, id, list, record, required, text, whole, type RecordOf } from '@/data/records'
import { markGoodsCartChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { mayHaveArrived } from '@/net/apiErrors'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import type { Purchase } from '../routes'

/** A line of the cart or of an order. */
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
  /** The pickup address. */
  address: text,
})
export type ShopCartItem = RecordOf<typeof ShopCartItem>

export const ShopCartShop = record({ shopId: id, shopName: text, cartList: list(ShopCartItem) })
export type ShopCartShop = RecordOf<typeof ShopCartShop>

export const fetchShopCart = () =>
  apiPost('/v2/shoppingcart/pageV3', {
    data: {},
    read: (json) => list(ShopCartShop).read(Array.isArray(json) ? json : []),
  })

/** The number of lines. */
export const fetchShopCartCount = () =>
  apiGet('/v2/shoppingcart/count', { quiet: true, read: required(whole).read })

const saveShopCartItem = ({ productId, skuId, count, expressType }: Purchase, id: string | null = null) =>
  apiPost('/v2/shoppingcart/saveOrUpdate', {
    data: { id, productId, skuId, count, expressType },
    // Without an id, the server adds the count to that of an existing line.
    repeatable: id !== null,
  })

const countIn = (cart: ShopCartShop[], isMeant: (line: ShopCartItem) => boolean) =>
  cart.flatMap(({ cartList }) => cartList).find(isMeant)?.count ?? 0

/** Adds to the count of an existing line. `before` is the cart at the first attempt. */
export function addToCart(purchase: Purchase, before: ShopCartShop[]) {
  const { productId, skuId, expressType, count } = purchase
  const isSame = (line: ShopCartItem) =>
    line.productId === productId && line.skuId === skuId && line.expressType === expressType
  const total = countIn(before, isSame) + count
  return sendUnlessThere<unknown>(['into the goods cart', purchase, total], {
    send: () => saveShopCartItem(purchase),
    find: async () => countIn(await fetchShopCart(), isSame) === total,
  }).finally(markGoodsCartChanged)
}

/** Pages reload the cart after a lost response, because the server may have saved the count. */
export const saveCount = ({ id, productId, skuId, count, expressType }: ShopCartItem) =>
  saveShopCartItem(
    { productId: productId ?? '', skuId: skuId ?? '', count: count ?? 0, expressType: expressType ?? -1 },
    id,
  ).catch((error) => {
    if (mayHaveArrived(error)) markGoodsCartChanged()
    throw error
  })

export const deleteShopCartItems = (ids: string[]) =>
  apiPost('/v2/shoppingcart/delete', { data: { ids: ids.join() }, showLoading: true, removes: true })
