import { isJsonMap, type JsonMap } from '@/data/json'
import { KeyValueStore } from '@/data/keyValueStore'
import type { UserInfo } from '@/session/userRecords'

export const contactOf = ({ nickName, phone, mobile }: UserInfo) => ({
  name: nickName ?? '',
  mobile: phone || mobile || '',
})

const storageKey = 'orderZoneParams'

/** Passes the form's entries to the terms page. */
export const keepBookingDraft = (draft: JsonMap) => KeyValueStore.setJson(storageKey, draft)

export function takeBookingDraft(): JsonMap | null {
  const draft = KeyValueStore.getJson(storageKey)
  void KeyValueStore.remove(storageKey)
  return isJsonMap(draft) ? draft : null
}
