import { amount, id, list, record, required, text, whole, type RecordOf } from '@/data/records'
import { markGoodsCartChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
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

const countIn = (cart: ShopCartShop[], isMeant: (line: ShopCartItem) => boolean) =>
  cart.flatMap(({ cartList }) => cartList).find(isMeant)?.count ?? 0

/** Comes on top of what the cart holds of the same kind. `before` is the cart as it was at the first try. */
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

export const saveCount = ({ id, productId, skuId, count, expressType }: ShopCartItem) =>
  sendUnlessThere<unknown>(['count in the goods cart', id, count], {
    send: () =>
      saveShopCartItem(
        {
          productId: productId ?? '',
          skuId: skuId ?? '',
          count: count ?? 0,
          expressType: expressType ?? -1,
        },
        id,
      ),
    async find() {
      // Pages that can't be sure of the count load it again.
      const cart = await fetchShopCart().catch((error) => (markGoodsCartChanged(), Promise.reject(error)))
      return countIn(cart, (line) => line.id === id) === count
    },
  })

export const deleteShopCartItems = (ids: string[]) =>
  apiPost('/v2/shoppingcart/delete', { data: { ids: ids.join() }, showLoading: true })
