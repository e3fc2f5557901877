import { lenientAuthorship } from '@/data/authorship'
import { apiGet } from '@/net/apiClient'
import { lenient, record, text, truth, whole, type RecordOf } from '@/data/records'

/** What the server says of the newest version, measured against the one that asks. */
export const VersionInfo = record({
  ...lenientAuthorship,
  forceUp: lenient(whole),
  id: lenient(text),
  /** It can't be declined. */
  isMandatory: lenient(truth),
  pkgUrl: lenient(text),
  platform: lenient(whole),
  state: lenient(whole),
  upContent: lenient(text),
  upTitle: lenient(text),
  /** There is a newer version. */
  update: lenient(truth),
  version: lenient(text),
})
export type VersionInfo = RecordOf<typeof VersionInfo>

export const fetchVersionInfo = () =>
  apiGet('/v1/version/compare', { read: (answer) => VersionInfo.fromJson(answer ?? {}) })
