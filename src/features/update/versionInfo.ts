/*
 * Describes the server's answer about app versions and fetches it; `checkForUpdate` decides from
 * `update`, `version` and `isMandatory` whether to offer it.
 */
import { lenientAuthorship } from '@/data/authorship'
import { apiGet } from '@/net/apiClient'
import { lenient, record, text, truth, whole, type RecordOf } from '@/data/records'

export const VersionInfo = record({
  ...lenientAuthorship,
  forceUp: lenient(whole),
  id: lenient(text),
  isMandatory: lenient(truth),
  pkgUrl: lenient(text),
  platform: lenient(whole),
  state: lenient(whole),
  upContent: lenient(text),
  upTitle: lenient(text),
  /** Whether there is a newer version. */
  update: lenient(truth),
  version: lenient(text),
})
export type VersionInfo = RecordOf<typeof VersionInfo>

/**
 * A null answer is read as an empty object, so it is treated like an answer that lacks the fields.
 */
export const fetchVersionInfo = () =>
  apiGet('/v1/version/compare', { read: (json) => VersionInfo.fromJson(json ?? {}) })
