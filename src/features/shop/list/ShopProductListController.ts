import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import { fetchShopCategoryTree, type ShopCategory, type ShopSubcategory } from '../categories'
import { fetchShopProductPage, type ProductQuery, type ListedProduct } from '../products'

export const Sort = { all: 1, sales: 2, cheapestFirst: 3, dearestFirst: 4 } as const
export type Sort = (typeof Sort)[keyof typeof Sort]

interface Filter {
  sort: Sort
  /** The last price order, which the next tap reverses. */
  priceSort: Sort
  codeNode: string
}

export class ShopProductListController extends PagedListController<ListedProduct> {
  protected readonly key = 'id'
  override filter: Filter = { sort: Sort.all, priceSort: Sort.cheapestFirst, codeNode: '' }
  categoryTree: ShopCategory[] = []
  unfolded = new Set<string | null>()
  pendingCategory: ShopSubcategory | null = null
  /** Applied without a selected category: all categories or, after a reset, the page's own. */
  private fallback = ''

  override onInit() {
    this.filter.codeNode = this.page.text('cid')
  }

  get keyword() {
    return this.page.text('searchWords')
  }

  protected override async load() {
    this.loadCategoryTree().catch(reportError)
    return super.load()
  }

  private async loadCategoryTree() {
    this.categoryTree = await fetchShopCategoryTree(this.page.text('cid'))
  }

  sortBy(sort: Sort) {
    return this.choose({ ...this.filter, sort })
  }

  sortByPrice() {
    const { cheapestFirst, dearestFirst } = Sort
    const sort = this.filter.priceSort === dearestFirst ? cheapestFirst : dearestFirst
    return this.choose({ ...this.filter, sort, priceSort: sort })
  }

  toggleGroup({ id }: ShopCategory) {
    if (!this.unfolded.delete(id)) this.unfolded.add(id)
  }

  toggleCategory(category: ShopSubcategory) {
    if (this.pendingCategory?.id === category.id) this.resetFilter()
    else this.pendingCategory = category
  }

  resetFilter() {
    this.pendingCategory = null
    this.fallback = this.page.text('cid')
  }

  confirmFilter() {
    const codeNode = this.pendingCategory ? (this.pendingCategory.codeNode ?? '') : this.fallback
    return this.choose({ ...this.filter, codeNode })
  }

  protected override query(): ProductQuery {
    const { codeNode, sort: sortType } = this.filter
    return { isRecommend: 0, name: this.keyword, codeNode, sortType }
  }

  protected fetchPage(query: PageQuery) {
    return fetchShopProductPage(query)
  }
}
