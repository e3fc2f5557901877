import { lenientAuthorship } from '@/data/authorship'
import { asListT, each, lenient, map, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

export const AssetLogEntry = record({
  ...lenientAuthorship,
  ...each(lenient(text), 'content', 'finishTime', 'id', 'relatedId', 'title', 'userId'),
  ...each(lenient(whole), 'auditType', 'createType', 'relatedType', 'status'),
  user: lenient(map),
})
export type AssetLogEntry = RecordOf<typeof AssetLogEntry>

/** `relatedId` is a task or an order. The oldest step is first. */
export const fetchAssetLogs = (relatedId: string) =>
  apiPost(maintenanceUrl('/v2/assetLog/list'), {
    data: { relatedId },
    read: (json) => asListT(AssetLogEntry, json) ?? [],
  })
