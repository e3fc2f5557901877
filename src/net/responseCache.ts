import { cacheDatabase } from './cache/cacheDatabase'
import { decodeJson, isJsonMap } from './json'
import { debugPrint } from './log'

/** What this run has read or written, by key. */
const values = new Map<string, string>()
let loading: Promise<void> | undefined
/** Counts the clearings: rows that were on their way before one are not taken. */
let clearings = 0

/** Reads the rows once; a load that fails is tried again by the next read. */
function loadAll() {
  const before = clearings
  return (loading ??= cacheDatabase
    .allRows()
    .then((rows) => {
      const wanted = before === clearings ? rows.filter(({ key }) => !values.has(key)) : []
      wanted.forEach(({ key, value }) => values.set(key, value))
    })
    .catch((error) => {
      loading = undefined
      throw error
    }))
}

/** Keeps the JSON text of an answer for the next time; nobody waits for it. */
export function writeCache(json: string, key: string) {
  values.set(key, json)
  cacheDatabase
    .insertOrUpdate({ key, value: json, time: Math.floor(Date.now() / 1000) })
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

/** What a cached answer carries: its "data", its "list", or else the whole of it. */
export async function readCachedEnvelope(key: string): Promise<unknown> {
  const answer = await readCache(key)
  return isJsonMap(answer) ? (answer.data ?? answer.list ?? answer) : null
}

/** Forgets everything, in memory and on disk. */
export function clearCache() {
  values.clear()
  clearings++
  loading = Promise.resolve()
  cacheDatabase.clear().catch((error) => debugPrint(`clearCacheErr:${error}`))
}
