import { id, list, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

/** A kind of restaurants, or of courses. */
export const BizCategory = record({ id, name: text })
export type BizCategory = RecordOf<typeof BizCategory>

/** What there are categories of, as the server numbers it. */
export const BizType = { restaurant: 9, course: 80 } as const

export const fetchCategoryList = (bizType: number) =>
  apiPost('/v2/category/list', { data: { bizType }, read: list(BizCategory).read })
