import { isJsonMap } from '@/data/json'
import { amount, asT, id, list, record, text, type RecordOf } from '@/data/records'
import { fullAddress, type ShippingAddress } from '@/features/account/addresses/shippingAddresses'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import type { Purchase } from '@/features/orders/placing/placeOrder'
import { ShopCartItem } from '../cart/cartRequests'

/** A single product from its page, or lines of the cart. */
export interface OrderedGoods {
  source: number
  productId: string
  skuId: string
  count: number
  waybillType: number | null
  cartIds: string[]
}
export const fromCart = 2

/** Prices and lines before the order is placed. */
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

export function goodsPurchase(
  goods: OrderedGoods,
  confirmed: ShopOrderConfirmResult,
  { remarks, address }: Wishes,
): Purchase {
  const lines = confirmed.shopInfoList.flatMap(({ productList }) => productList)
  return {
    orderType: OrderType.goods,
    body: { ...goods, payMethod: null, remarks, pickupId: null, userAddressId: address?.id ?? null },
    content: {
      productOrderList: lines.map(({ skuId, count, expressType }) => ({ skuId, count, expressType })),
      remarks,
      ...(address && {
        orderAddressVO: { address: fullAddress(address), contact: address.contact, phone: address.phone },
      }),
    },
    amount: confirmed.payAmount ?? 0,
  }
}

export async function createShopOrder(data: object) {
  const response = await apiPost('/v2/shop/order/createOrder', { data, showLoading: true })
  const orderNo = isJsonMap(response) ? asT(id, response.orderNo) : null
  return { orderNo, isPay: orderNo ? true : null }
}
