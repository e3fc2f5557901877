import { pagedData, type PageQuery } from '@/data/paging'
import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { ZoneInfo } from '@/shared/zoneInfo'

export const fetchZonePage = (query: PageQuery | null, cache?: 'keep' | 'only') =>
  apiPost('/v2/zone/page', { data: query, cache, read: pagedData(ZoneInfo) })

export const NamedZone = record({ id: lenient(id), name: lenient(text) })
export type NamedZone = RecordOf<typeof NamedZone>
const namedZones = readableItems(NamedZone).read

export const fetchBookedZones = () => apiPost('/v2/zone/bookList', { read: namedZones })

export const fetchZoneNames = () => apiPost('/v2/zone/list', { read: namedZones })
