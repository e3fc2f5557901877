/*
 * Stores recent search words separately for each stored user id.
 */
import { KeyValueStore } from '@/data/keyValueStore'
import { getStoredUserId } from '@/data/storedKeys'

const maxLength = 20
/**
 * A function, so that every access uses the current user id.
 */
const key = () => `shopSearches_${getStoredUserId()}`

/** Newest first. */
export function readSearches(): string[] {
  const stored = KeyValueStore.getJson(key())
  // Stored data of another shape yields an empty list, and entries that aren't strings are
  // dropped.
  return Array.isArray(stored) ? stored.filter((words) => typeof words === 'string') : []
}

export const storeSearches = (searches: string[]) => void KeyValueStore.setJson(key(), searches)

export function noteSearch(words: string) {
  // Removing equal words first moves a repeated search to the front: noting b in [a, b] gives [b,
  // a].
  const others = readSearches().filter((other) => other !== words)
  if (words.trim()) storeSearches([words, ...others].slice(0, maxLength))
}
