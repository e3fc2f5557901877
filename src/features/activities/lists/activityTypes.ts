import { any, lenient, readableItems, record, text } from '@/data/records'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { apiGet } from '@/net/apiClient'

const ActivityType = record({ description: lenient(text), type: any })
const types = readableItems(ActivityType)

export const fetchActivityTypes = () =>
  apiGet('/v2/activity/getActivityType', {
    quiet: true,
    read: (json): LabelValueOption[] =>
      types.read(json).map(({ description, type }) => ({ label: description ?? '', value: type as number })),
  })
