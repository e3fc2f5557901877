import { files } from './files'
import { browserPhone } from './phone'

const name = `${browserPhone}files`
const requestOf = (path: string) => `/${encodeURIComponent(path)}`

let queue: Promise<unknown> = Promise.resolve()

/** Runs one change at a time: a file removed while it is being written must not be left behind. */
function inTurn(change: () => Promise<unknown>) {
  // Browsers have no storage for pages without HTTPS.
  if (!globalThis.caches) return
  queue = queue.then(change).catch((error) => console.error('files: storage failed', error))
}

/** Copies of local files that outlast the app's run, under the same paths. */
export const storedFiles = {
  store: (path: string) =>
    inTurn(async () => (await caches.open(name)).put(requestOf(path), new Response(files.read(path)))),
  remove: (path: string) => inTurn(async () => (await caches.open(name)).delete(requestOf(path))),
  clear: () => inTurn(() => caches.delete(name)),
  async restore(path: string) {
    if (files.addressOf(path)) return true
    const stored = await globalThis.caches?.match(requestOf(path), { cacheName: name }).catch(() => null)
    if (stored) files.restore(path, await stored.blob())
    return !!stored
  },
}
