import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import { CacheTable } from './cacheTable'

const fileName = '/check_goods_cache.db'

export type CacheOperation = 'allRows' | 'insertOrUpdate' | 'clear'

let table: CacheTable | undefined

/** The database stays open for the run. A damaged file is replaced: what it held comes back with the answers. */
async function open(): Promise<CacheTable> {
  const sqlite = await sqlite3InitModule()
  // Another window may have held the files at an earlier try. The package's types don't know the option yet.
  const again = { forceReinitIfPreviouslyFailed: true }
  const files = await sqlite.installOpfsSAHPoolVfs(again as object)
  // Fewer places are left by a first start that was broken off while it made them.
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

// One after the other, so that the table always ends with the newest value.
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
