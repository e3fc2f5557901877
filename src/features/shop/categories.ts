import { id, list, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const category = {
  id,
  /** Where it stands in the tree, by which products are found. */
  codeNode: text,
  categoryName: text,
}
const ShopSubcategory = record(category)
export type ShopSubcategory = RecordOf<typeof ShopSubcategory>

export const ShopCategory = record({ ...category, categoryImg: text, children: list(ShopSubcategory) })
export type ShopCategory = RecordOf<typeof ShopCategory>

/** The top categories with what is below them: all, or the part of the tree around one. */
export const fetchShopCategoryTree = (codeNode = '') =>
  apiPost('/v2/product/category/tree', { data: { codeNode }, read: list(ShopCategory).read })
