import { cacheDatabase } from './cacheDatabase'
import { decodeJson } from '@/data/decodeJson'
import { firstScreen } from '@/data/firstScreen'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'

/** What this run has read or written, by key. */
const values = new Map<string, string>()
let loading: Promise<void> | undefined

/** Stands in the store from a clearing until the table is empty, however the run ends. */
const clearingKey = 'cacheToBeCleared'

/** Reads the rows once; a load that fails is tried again by the next read. */
function loadAll() {
  const load = (loading ??= emptyIfAsked()
    .then(cacheDatabase.allRows)
    .then((rows) => {
      // A clearing since then has the last word.
      const wanted = loading === load ? rows.filter(({ key }) => !values.has(key)) : []
      wanted.forEach(({ key, value }) => values.set(key, value))
    })
    .catch((error) => {
      if (loading === load) loading = undefined
      throw error
    }))
  return load
}

async function emptyIfAsked() {
  if (!KeyValueStore.getString(clearingKey)) return
  await cacheDatabase.clear()
  void KeyValueStore.setString(clearingKey, '')
}

/** Keeps the JSON text of an answer for the next time; nobody waits for it. */
export function writeCache(json: string, key: string) {
  values.set(key, json)
  firstScreen.shown
    .then(() => cacheDatabase.insertOrUpdate({ key, value: json, time: Math.floor(Date.now() / 1000) }))
    .catch((error) => debugPrint(`addCacheErr:${error}`))
}

/** The last known answer, or null. */
export async function readCache(key: string): Promise<unknown> {
  try {
    if (!values.has(key)) await loadAll()
    return decodeJson(values.get(key) ?? 'null')
  } catch (error) {
    debugPrint(`getCacheError:--${key}--${error}`)
    return null
  }
}

/** Forgets everything, in memory and on disk. */
export function clearCache() {
  values.clear()
  loading = undefined
  void KeyValueStore.setString(clearingKey, 'yes')
  emptyIfAsked().catch((error) => debugPrint(`clearCacheErr:${error}`))
}
