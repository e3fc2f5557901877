import { isJsonMap } from '@/data/json'
import { amount, asT, id, list, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { placeOrder } from '@/features/orders/placing/placeOrder'
import { ShopCartItem } from '../cart/cartRequests'

/** What is to be ordered: one kind of a product straight from its page, or lines of the cart. */
export interface OrderedGoods {
  source: number
  productId: string
  skuId: string
  count: number
  waybillType: number | null
  cartIds: string[]
}
export const fromCart = 2

/** An order with its prices, before it is made. */
export const ShopOrderConfirmResult = record({
  productAmount: amount,
  discountAmount: amount,
  freight: amount,
  payAmount: amount,
  shopInfoList: list(record({ shopId: id, shopName: text, productList: list(ShopCartItem) })),
})
export type ShopOrderConfirmResult = RecordOf<typeof ShopOrderConfirmResult>

export const confirmShopOrder = (goods: OrderedGoods) =>
  apiPost('/v2/shop/order/confirm', { data: { ...goods, pickupId: null }, read: ShopOrderConfirmResult })

interface Wishes {
  remarks: string
  userAddressId: string | null
}

/** `confirmed` is what the page shows of the order. */
export const createShopOrder = (
  goods: OrderedGoods,
  confirmed: ShopOrderConfirmResult,
  { remarks, userAddressId }: Wishes,
) => {
  const body = { ...goods, payMethod: null, remarks, pickupId: null, userAddressId }
  const lines = confirmed.shopInfoList.flatMap(({ productList }) => productList)
  const bought = { productOrderList: lines.map(({ skuId, count }) => ({ skuId, count })) }
  const amount = confirmed.payAmount ?? 0
  return placeOrder({ orderType: OrderType.goods, body, bought, amount }, async (data) => {
    const answer = await apiPost('/v2/shop/order/createOrder', { data, showLoading: true })
    const orderNo = isJsonMap(answer) ? asT(id, answer.orderNo) : null
    return { orderNo, isPay: orderNo ? true : null }
  })
}
