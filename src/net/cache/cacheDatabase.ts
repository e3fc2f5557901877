import type { CacheRow } from './cacheTable'
import type { CacheOperation } from './cacheWorker'

interface Call {
  resolve(result: never): void
  reject(error: Error): void
}

let worker: Worker | undefined
let lastCall = 0
const calls = new Map<number, Call>()

function startWorker() {
  const started = new Worker(new URL('./cacheWorker.ts', import.meta.url), { type: 'module' })
  started.addEventListener('message', ({ data: { id, result, error } }) => {
    const call = calls.get(id)
    calls.delete(id)
    if (error) call?.reject(new Error(error))
    else call?.resolve(result as never)
  })
  started.addEventListener('error', () => {
    worker = undefined
    calls.forEach((call) => call.reject(new Error('the cache did not start')))
    calls.clear()
  })
  return started
}

function run<T>(operation: CacheOperation, row?: CacheRow) {
  return new Promise<T>((resolve, reject) => {
    worker ??= startWorker()
    calls.set(++lastCall, { resolve, reject })
    worker.postMessage({ id: lastCall, operation, row })
  })
}

export const cacheDatabase = {
  allRows: () => run<CacheRow[]>('allRows'),
  insertOrUpdate: (row: CacheRow) => run<void>('insertOrUpdate', row),
  clear: () => run<void>('clear'),
}
