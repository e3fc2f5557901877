import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, list, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

/** One of the values that an attribute can have, such as 米白. */
const ShopAttributeValue = record({ id, valueName: text })
export type ShopAttributeValue = RecordOf<typeof ShopAttributeValue>

/** What is to be chosen of a product, such as its colour. */
export const ShopProductAttribute = record({ attrName: text, attrValueList: list(ShopAttributeValue) })
export type ShopProductAttribute = RecordOf<typeof ShopProductAttribute>

/** A product in a list. */
const ListedProduct = record({ id, name: text, coverImg: text, showPrice: amount, price: amount })
export type ListedProduct = RecordOf<typeof ListedProduct>

export const ShopProduct = record({
  id,
  name: text,
  subName: text,
  showPrice: amount,
  /** What it used to cost. */
  price: amount,
  /** Several, with commas between them. */
  showImg: text,
  shareImg: text,
  shareUrl: text,
  content: text,
  attributeList: list(ShopProductAttribute),
  /** 1: it can be fetched, at the address. */
  enablePickup: whole,
  address: text,
  /** 1: it can be sent. */
  enableExpress: whole,
  freight: amount,
  /** The department that its reviews are about. */
  shopId: id,
  soldNum: whole,
  evaluationNum: whole,
})
export type ShopProduct = RecordOf<typeof ShopProduct>

/** A product with one value of each attribute: what is bought in the end. */
export const ShopSku = record({
  id,
  productId: id,
  /** The names of its values, each followed by "#". */
  sku: text,
  skuImg: text,
  price: amount,
  stock: whole,
})
export type ShopSku = RecordOf<typeof ShopSku>

export const fetchShopProduct = (id: string) =>
  apiPost('/v2/shop/product/info', { data: { id }, read: ShopProduct })

export const fetchShopSkus = (productId: string) =>
  apiPost('/v2/product/sku/listByParams', { data: { productId }, read: list(ShopSku).read })

export interface ProductQuery {
  /** 1: only what the shop recommends. */
  isRecommend: 0 | 1
  name: string | null
  /** Of a category. */
  codeNode: string | null
  sortType: number
}

export const recommended: ProductQuery = { isRecommend: 1, name: null, codeNode: null, sortType: 1 }

export const fetchShopProductPage = (query: PageQuery) =>
  apiPost('/v2/shop/product/page', { data: query, read: pagedData(ListedProduct) })
