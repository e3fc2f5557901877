import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import { CacheTable } from './cacheTable'

const fileName = '/check_goods_cache.db'

export type CacheOperation = 'allRows' | 'insertOrUpdate' | 'clear'

let table: CacheTable | undefined

/** Replaces a damaged file: the cache fills again with the next responses. */
async function open(): Promise<CacheTable> {
  const sqlite = await sqlite3InitModule()
  // An earlier attempt may have failed because another window held the files. The package's types lack the option.
  const again = { forceReinitIfPreviouslyFailed: true }
  const files = await sqlite.installOpfsSAHPoolVfs(again as object)
  // An interrupted first start may have left a smaller pool.
  await files.reserveMinimumCapacity(6)
  const openFile = () => {
    const opened = new CacheTable(new files.OpfsSAHPoolDb(fileName))
    opened.allRows()
    return opened
  }
  try {
    return openFile()
  } catch {
    files.unlink(fileName)
    return openFile()
  }
}

// Runs operations in order, so that the newest value wins.
let queue: Promise<unknown> = Promise.resolve()

self.addEventListener('message', ({ data: { id, operation, row } }: MessageEvent) => {
  queue = queue
    .then(async () => {
      table ??= await open()
      return table[operation as CacheOperation](row)
    })
    .then(
      (result) => self.postMessage({ id, result }),
      (error) => self.postMessage({ id, error: String(error) }),
    )
})
