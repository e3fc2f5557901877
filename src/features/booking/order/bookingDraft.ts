import { isJsonMap, type JsonMap } from '@/data/json'
import { KeyValueStore } from '@/data/keyValueStore'
import type { UserInfo } from '@/session/userRecords'

/** Whom the venue's people call. */
export const contactOf = ({ nickName, phone, mobile }: UserInfo) => ({
  name: nickName ?? '',
  mobile: phone || mobile || '',
})

const storageKey = 'orderZoneParams'

/** What the form hands on to the terms, which take it once. */
export const keepBookingDraft = (draft: JsonMap) => KeyValueStore.setJson(storageKey, draft)

export function takeBookingDraft(): JsonMap | null {
  const draft = KeyValueStore.getJson(storageKey)
  void KeyValueStore.remove(storageKey)
  return isJsonMap(draft) ? draft : null
}
