/*
 * Posts two venue queries, each with a reader for its answer: a page of `ZoneInfo` records, or
 * booked venues with just id and name. Both return the promise of `apiPost`, so failures reach the
 * caller.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { id, lenient, readableItems, record, text } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { ZoneInfo } from '@/shared/zoneInfo'

/** `cache` as of `apiPost`. */
export const fetchZonePage = (query: PageQuery | null, cache?: 'keep' | 'only') =>
  apiPost('/v2/zone/page', { data: query, cache, read: pagedData(ZoneInfo) })

const BookedZone = record({ id: lenient(id), name: lenient(text) })

/** The venues that the user has booked. */
export const fetchBookedZones = () => apiPost('/v2/zone/bookList', { read: readableItems(BookedZone).read })
