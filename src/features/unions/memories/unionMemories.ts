/*
 * Describes memories and the groups that hold them, and fetches either kind in pages. Guests may
 * send both requests.
 */
import { lenientAuthorship } from '@/data/authorship'
import { pagedData, type PageQuery } from '@/data/paging'
import { id, lenient, lenientList, readableItems, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const [words, key] = [lenient(text), lenient(id)]

export const UnionMemory = record({
  description: words,
  id: key,
  /** The picture, or the cover of a video. */
  img: words,
  imgUrl: lenientList(text),
  name: words,
  unionId: key,
  video: words,
  videoUrl: lenientList(text),
})
/**
 * The type shares its name with the record above, so one import gives both the shape and the
 * reader.
 */
export type UnionMemory = RecordOf<typeof UnionMemory>

export const UnionMemoryGroup = record({
  ...lenientAuthorship,
  id: key,
  keyName: words,
  keyValue: words,
  unionId: key,
  unionsMemoryVOList: readableItems(UnionMemory),
})
export type UnionMemoryGroup = RecordOf<typeof UnionMemoryGroup>

/** The query is `{ unionId }`. */
export const fetchUnionMemories = (query: PageQuery) =>
  apiPost('/v2/unionsMemory/page', { data: query, openToGuests: true, read: pagedData(UnionMemory) })
/**
 * Each group brings its memories along in `unionsMemoryVOList`, so a list of groups needs no
 * further request for each of them.
 */
export const fetchUnionMemoryGroups = (query: PageQuery) =>
  apiPost('/v2/unionsDictionary/page', { data: query, openToGuests: true, read: pagedData(UnionMemoryGroup) })
