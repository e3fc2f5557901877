/*
 * Describes the shop's products and variants as records, and requests them from the server. Each
 * record serves as the reading rule for a response, and the type of the same name is derived from
 * it, so a field needs to be added in one place only. A product's detail and its variants come
 * from separate requests that both take the product's id.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, list, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const ShopAttributeValue = record({ id, valueName: text })
export type ShopAttributeValue = RecordOf<typeof ShopAttributeValue>

export const ShopProductAttribute = record({ attrName: text, attrValueList: list(ShopAttributeValue) })
export type ShopProductAttribute = RecordOf<typeof ShopProductAttribute>

/**
 * The short form for lists. The detail record below adds attributes, delivery options and counts.
 */
const ListedProduct = record({ id, name: text, coverImg: text, showPrice: amount, price: amount })
export type ListedProduct = RecordOf<typeof ListedProduct>

export const ShopProduct = record({
  id,
  name: text,
  subName: text,
  showPrice: amount,
  /** The former price. */
  price: amount,
  /** URLs, separated by commas. */
  showImg: text,
  shareImg: text,
  shareUrl: text,
  content: text,
  attributeList: list(ShopProductAttribute),
  enablePickup: whole,
  address: text,
  enableExpress: whole,
  freight: amount,
  /** The department that its reviews belong to. */
  shopId: id,
  soldNum: whole,
  evaluationNum: whole,
})
export type ShopProduct = RecordOf<typeof ShopProduct>

/**
 * The product page finds a variant by comparing its sku with a string built from the chosen
 * values, so the names have to follow the order of the product's attributes.
 */
export const ShopSku = record({
  id,
  productId: id,
  /** Names of its values, each followed by "#". */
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
  isRecommend: 0 | 1
  name: string | null
  codeNode: string | null
  sortType: number
}

/**
 * Asks for recommended products without any filter by name or code. The search page sends it as
 * the inner query of its page request.
 */
export const recommended: ProductQuery = { isRecommend: 1, name: null, codeNode: null, sortType: 1 }

export const fetchShopProductPage = (query: PageQuery) =>
  apiPost('/v2/shop/product/page', { data: query, read: pagedData(ListedProduct) })
