import { KeyValueStore } from '@/data/keyValueStore'
import { asListT, text } from '@/data/records'
import { apiPost } from '@/net/apiClient'

/** Titles that fit what is being typed. */
export const fetchSearchSuggestions = (title: string) =>
  apiPost('/v2/feed/status/searchTree', {
    data: { title },
    quiet: true,
    read: (titles) => asListT(text, titles) ?? [],
  })

const historyKey = 'post_search'

/** What was searched for on this phone, the newest first. */
export const readPostSearchHistory = () => asListT(text, KeyValueStore.getJson(historyKey)) ?? []
export const savePostSearchHistory = (keywords: string[]) => KeyValueStore.setJson(historyKey, keywords)
