import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, list, map, record, text, whole, type RecordOf } from '@/data/records'

const ShopOrderLine = record({
  count: whole,
  productId: id,
  productName: text,
  productPrice: amount,
  skuId: id,
  skuName: text,
  skuImg: text,
  /** Address of the pickup point. */
  address: text,
  expressType: whole,
})
export type ShopOrderLine = RecordOf<typeof ShopOrderLine>

const ShopOrderShopGroup = record({
  shopId: id,
  shopName: text,
  shopProductOrderVOSList: list(ShopOrderLine),
})

export const ShopOrder = record({
  createTime: lenient(text),
  freight: amount,
  id,
  orderNo: id,
  orderStatus: whole,
  payAmount: amount,
  payStatus: whole,
  payTime: lenient(text),
  shopProductOrderList: list(ShopOrderShopGroup),
  remarks: text,
  totalAmount: amount,
  /** With the keys "intro", "remarks" (pickup time), "contact", "lat" and "lon". */
  waybillVO: lenient(map),
  /** With the keys "address", "contact" and "phone". */
  orderAddressVO: lenient(map),
  payMethodName: lenient(text),
})
export type ShopOrder = RecordOf<typeof ShopOrder>

export const fetchShopOrder = (orderNo: string) =>
  apiPost('/v2/shop/order/info', { data: { orderNo }, read: existing(ShopOrder) })
