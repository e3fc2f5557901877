import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { reportError } from '@/framework/reportError'
import { fetchFunPlusPage, fetchLabels, fetchSorts, type ScenicListItem } from './scenicListRequests'

const anySort = -1
const anyLabel = '-1'

export class ScenicListController extends PagedListController<ScenicListItem> {
  protected readonly key = 'id'
  override filter: Record<string, LabelValueOption['value']> = {
    basicSort: anySort,
    cate: anyLabel,
    keyword: '',
  }
  private sorts: LabelValueOption[] = []
  private labels: LabelValueOption[] = []

  get menus() {
    return {
      basicSort: [{ label: '全部', value: anySort, groupTitle: '综合排序' }, ...this.sorts],
      cate: [{ label: '全部', value: anyLabel, groupTitle: '店铺分类' }, ...this.labels],
    }
  }

  protected override query() {
    const { basicSort, cate, keyword } = this.filter
    return {
      basicSort: basicSort === anySort ? '' : basicSort,
      name: cate === anyLabel ? '' : cate,
      ...(keyword ? { keyword } : {}),
    }
  }

  search(keyword: string) {
    return this.choose({ ...this.filter, keyword: keyword.trim() })
  }

  protected override async beforeLoad() {
    if (!this.sorts.length) this.loadSorts().catch(reportError)
    if (!this.labels.length) this.loadLabels().catch(reportError)
    return true
  }

  private async loadSorts() {
    this.sorts = await fetchSorts()
  }

  private async loadLabels() {
    const labels = await fetchLabels()
    this.labels = labels.flatMap((label) => (label ? { label, value: label } : []))
  }

  protected fetchPage(query: PageQuery) {
    return fetchFunPlusPage(query)
  }
}
