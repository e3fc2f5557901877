import {
  amount,
  any,
  id,
  lenient,
  list,
  readableItems,
  record,
  text,
  whole,
  type RecordOf,
} from '@/data/records'
import { pagedData, type PageQuery } from '@/data/paging'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { apiGet, apiPost } from '@/net/apiClient'

export const ScenicListItem = record({
  id,
  /** Id of the scenic spot; `id` is the list entry's. */
  sourceId: id,
  name: text,
  subTitle: text,
  /** URL of one picture. */
  pics: text,
  labelArr: list(text),
  minPrice: amount,
  pageViewNum: whole,
})
export type ScenicListItem = RecordOf<typeof ScenicListItem>

export const fetchFunPlusPage = (query: PageQuery) =>
  apiPost('/v1/fun/plus/page', { data: query, read: pagedData(ScenicListItem) })

const SortOption = record({ label: lenient(text), value: any })

export const fetchSorts = async (): Promise<LabelValueOption[]> => {
  const sorts = await apiGet('/v1/fun/sort', { read: readableItems(SortOption).read })
  return sorts.map(({ label, value }) => ({ label: label ?? '', value: value as LabelValueOption['value'] }))
}

export const fetchLabels = () => apiGet('/v1/fun/labels', { read: list(text).read })
