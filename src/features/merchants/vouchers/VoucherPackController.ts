import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, record, text, whole, type RecordOf } from '@/data/records'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { apiPost } from '@/net/apiClient'

const Voucher = record({ id, title: text, price: amount, soldNum: whole, coverPicture: text })
export type Voucher = RecordOf<typeof Voucher>

export class VoucherPackController extends PagedListController<Voucher> {
  protected readonly key = 'id'

  protected override query() {
    return {}
  }

  protected fetchPage(query: PageQuery) {
    return apiPost('/v2/coupon/page', { data: query, read: pagedData(Voucher) })
  }
}
