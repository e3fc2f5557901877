import { lenient, readableItems, record, required, text } from '@/data/records'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { apiGet } from '@/net/apiClient'

const UnionLevel = record({ nickname: required(text), level: lenient(text) })
const levels = readableItems(UnionLevel)

export const everyLevel: LabelValueOption = { label: '全部', value: '', groupTitle: '等级' }

export const fetchUnionLevels = () =>
  apiGet('/v2/unions/rangLevel', {
    quiet: true,
    read: (json): LabelValueOption[] =>
      levels.read(json).map(({ nickname, level }) => ({ label: nickname, value: level ?? '' })),
  })
