import { id, list, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

export const BizCategory = record({ id, name: text })
export type BizCategory = RecordOf<typeof BizCategory>

export const BizType = { restaurant: 9, course: 80 } as const

export const fetchCategoryList = (bizType: number) =>
  apiPost('/v2/category/list', { data: { bizType }, read: list(BizCategory).read })
