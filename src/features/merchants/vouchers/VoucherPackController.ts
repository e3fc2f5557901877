import { pagedData, type PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'
import { Voucher } from '../voucher'

export class VoucherPackController extends PagedListController<Voucher> {
  protected readonly key = 'id'

  protected override query() {
    return {}
  }

  protected fetchPage(query: PageQuery) {
    return apiPost('/v2/coupon/page', { data: query, read: pagedData(Voucher) })
  }
}
