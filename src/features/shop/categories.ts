import { id, list, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const category = {
  id,
  /** Position in the category tree. Product queries use it as a filter. */
  codeNode: text,
  categoryName: text,
}
const ShopSubcategory = record(category)
export type ShopSubcategory = RecordOf<typeof ShopSubcategory>

export const ShopCategory = record({ ...category, categoryImg: text, children: list(ShopSubcategory) })
export type ShopCategory = RecordOf<typeof ShopCategory>

/** `codeNode` limits the tree to one branch. */
export const fetchShopCategoryTree = (codeNode = '') =>
  apiPost('/v2/product/category/tree', { data: { codeNode }, read: list(ShopCategory).read })
