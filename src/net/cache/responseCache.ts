import { cacheDatabase } from './cacheDatabase'
import { decodeJson } from '@/data/decodeJson'
import { firstScreen } from '@/data/firstScreen'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'

const values = new Map<string, string>()
let loading: Promise<void> | undefined

/** Set until the table is empty, so that the next start finishes a clearing that the app's end has interrupted. */
const clearingKey = 'cacheToBeCleared'

function loadAll() {
  const load = (loading ??= emptyIfAsked()
    .then(cacheDatabase.allRows)
    .then((rows) => {
      // The cache may have been cleared meanwhile.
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

export function writeCache(json: string, key: string) {
  values.set(key, json)
  firstScreen.shown
    .then(() => cacheDatabase.insertOrUpdate({ key, value: json, time: Math.floor(Date.now() / 1000) }))
    .catch((error) => debugPrint(`addCacheErr:${error}`))
}

export async function readCache(key: string): Promise<unknown> {
  try {
    if (!values.has(key)) await loadAll()
    return decodeJson(values.get(key) ?? 'null')
  } catch (error) {
    debugPrint(`getCacheError:--${key}--${error}`)
    return null
  }
}

export function clearCache() {
  values.clear()
  loading = undefined
  void KeyValueStore.setString(clearingKey, 'yes')
  emptyIfAsked().catch((error) => debugPrint(`clearCacheErr:${error}`))
}
