/*
 * Lists restaurants page by page, for one category or for all. `query` supplies the `categoryId`
 * that is set when it is called, and `fetchPage` posts the resulting page query and reads the
 * answer as a page of `RestaurantListItem` records.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, list, record, text, type RecordOf } from '@/data/records'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'

const RestaurantListItem = record({
  id,
  name: text,
  subName: text,
  coverImg: text,
  /** Per person. */
  price: amount,
  coupons: list(record({ title: text })),
  packages: list(record({ packageName: text })),
})
export type RestaurantListItem = RecordOf<typeof RestaurantListItem>

export class RestaurantCategoryListController extends PagedListController<RestaurantListItem> {
  protected readonly key = 'id'
  /** Empty for all categories. */
  categoryId = ''

  protected override query() {
    return { categoryId: this.categoryId }
  }

  protected fetchPage(query: PageQuery) {
    return apiPost('/v2/rest/page', { data: query, read: pagedData(RestaurantListItem) })
  }
}
