import { isJsonMap } from '@/data/json'
import { amount, asT, id, list, record, text, type RecordOf } from '@/data/records'
import { fullAddress, type ShippingAddress } from '@/features/account/addresses/shippingAddresses'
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
  address: ShippingAddress | null
}

/** What an order may have in common with one that is there already. */
export const wantedGoods = (skuIds: (string | null)[]) => ({
  orderType: OrderType.goods,
  things: skuIds.map((skuId) => ({ skuId })),
})

/** `confirmed` is what the page shows of the order. */
export const createShopOrder = (
  goods: OrderedGoods,
  confirmed: ShopOrderConfirmResult,
  { remarks, address }: Wishes,
) => {
  const body = { ...goods, payMethod: null, remarks, pickupId: null, userAddressId: address?.id ?? null }
  const lines = confirmed.shopInfoList.flatMap(({ productList }) => productList)
  const content = {
    productOrderList: lines.map(({ skuId, count, expressType }) => ({ skuId, count, expressType })),
    remarks,
    ...(address && {
      orderAddressVO: { address: fullAddress(address), contact: address.contact, phone: address.phone },
    }),
  }
  const amount = confirmed.payAmount ?? 0
  const wanted = wantedGoods(lines.map(({ skuId }) => skuId))
  return placeOrder({ ...wanted, body, content, amount }, async (data) => {
    const answer = await apiPost('/v2/shop/order/createOrder', { data, showLoading: true })
    const orderNo = isJsonMap(answer) ? asT(id, answer.orderNo) : null
    return { orderNo, isPay: orderNo ? true : null }
  })
}
