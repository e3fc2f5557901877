import { KeyValueStore } from '@/data/keyValueStore'
import { asListT, text } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { apiPost } from '@/net/apiClient'

/** Titles that fit what is being typed. */
export const fetchSearchSuggestions = (title: string) =>
  apiPost('/v2/feed/status/searchTree', {
    data: { title },
    quiet: true,
    read: (titles) => asListT(text, titles) ?? [],
  })

/** On a phone that several people use, each has their own, and so have guests. */
const historyKey = () => `post_search${getStoredUserId()}`

/** What was searched for, the newest first. */
export const readPostSearchHistory = () => asListT(text, KeyValueStore.getJson(historyKey())) ?? []
export const savePostSearchHistory = (keywords: string[]) => KeyValueStore.setJson(historyKey(), keywords)
