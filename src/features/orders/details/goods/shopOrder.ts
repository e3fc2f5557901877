import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import {
  amount,
  any,
  existing,
  id,
  lenient,
  list,
  map,
  record,
  text,
  whole,
  type RecordOf,
} from '@/data/records'

/** A product as it was when it was ordered. */
const ShopOrderProductSnapshot = record({
  ...authorship,
  attributeList: list(any),
  category: whole,
  categoryName: text,
  categoryNode: text,
  codeNodeArr: list(any),
  content: text,
  coverImg: text,
  enableExpress: whole,
  enablePickup: whole,
  id,
  isMustRemark: whole,
  isRecommend: whole,
  label: text,
  name: text,
  price: amount,
  productType: whole,
  remarkPlaceholder: text,
  remarks: text,
  salePrice: amount,
  sellType: whole,
  shareImg: text,
  shopId: id,
  showImg: text,
  soldNum: whole,
  state: whole,
  subName: text,
})

const ShopOrderLine = record({
  ...authorship,
  count: whole,
  id,
  isEvaluate: whole,
  orderNo: id,
  product: ShopOrderProductSnapshot,
  productId: id,
  productImg: text,
  productName: text,
  productPayAmount: amount,
  productPrice: amount,
  productTotalAmount: amount,
  productType: whole,
  productWeight: amount,
  shopId: id,
  skuId: id,
  skuName: text,
  skuImg: text,
  supplierSkuId: id,
  supplierSkuName: text,
  /** Where the buyer fetches it. */
  address: text,
  expressType: whole,
  freight: amount,
  productFreight: amount,
})
export type ShopOrderLine = RecordOf<typeof ShopOrderLine>

const ShopOrderShopGroup = record({
  shopId: id,
  shopName: text,
  shopProductOrderVOSList: list(ShopOrderLine),
})

/** An order of goods, from one or more shops. */
export const ShopOrder = record({
  ...authorship,
  coverImg: text,
  createTime: lenient(text),
  deliverTime: any,
  discountId: id,
  discountName: text,
  discountType: whole,
  expressType: whole,
  freight: amount,
  id,
  isRead: whole,
  merId: id,
  orderNo: id,
  orderSn: text,
  orderStatus: whole,
  payAmount: amount,
  payMethod: whole,
  payStatus: whole,
  payTime: lenient(text),
  pickupId: id,
  shopProductOrderList: list(ShopOrderShopGroup),
  profitList: text,
  refundList: text,
  remarks: text,
  totalAmount: amount,
  userAddress: any,
  /** The point where the buyer fetches the goods: "intro", "remarks" (when), "contact", "lat" and "lon". */
  waybillVO: lenient(map),
  /** Where the goods are sent: "address", "contact" and "phone". */
  orderAddressVO: lenient(map),
  payMethodName: lenient(text),
})
export type ShopOrder = RecordOf<typeof ShopOrder>

export const fetchShopOrder = (orderNo: string) =>
  apiPost('/v2/shop/order/info', { data: { orderNo }, read: existing(ShopOrder) })
