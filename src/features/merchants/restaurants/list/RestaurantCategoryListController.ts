import { pagedData, type PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'
import { Restaurant } from '../restaurantRecords'

export class RestaurantCategoryListController extends PagedListController<Restaurant> {
  protected readonly key = 'id'
  /** Empty for all. */
  categoryId = ''

  protected override query() {
    return { categoryId: this.categoryId }
  }

  protected fetchPage(query: PageQuery) {
    return apiPost('/v2/rest/page', { data: query, read: pagedData(Restaurant) })
  }
}
