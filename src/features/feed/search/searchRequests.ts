import { KeyValueStore } from '@/data/keyValueStore'
import { asListT, text } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { apiPost } from '@/net/apiClient'

export const fetchSearchSuggestions = (title: string) =>
  apiPost('/v2/feed/status/searchTree', {
    data: { title },
    quiet: true,
    read: (titles) => asListT(text, titles) ?? [],
  })

const historyKey = () => `post_search${getStoredUserId()}`

export const readPostSearchHistory = () => asListT(text, KeyValueStore.getJson(historyKey())) ?? []
export const savePostSearchHistory = (keywords: string[]) => KeyValueStore.setJson(historyKey(), keywords)
