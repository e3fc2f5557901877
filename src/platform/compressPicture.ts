import { files } from './files'
import type { Compression } from './pictureWorker'

const types: Record<string, string> = { png: 'image/png', webp: 'image/webp' }

let queue: Promise<unknown> = Promise.resolve()

/**
 * Writes a smaller copy of a picture in the format that its name tells, of a HEIC photo as JPEG, which everybody can
 * see. Gives the copy's path, or none when the web view can't read or write the format. One picture at a time, because
 * each takes some fifty megabytes meanwhile.
 */
export async function compressPicture(path: string, quality = 60): Promise<string | null> {
  const name = path.replace(/^.*\//, '').replace(/\.hei[cf]$/i, '.jpg')
  const type = types[name.replace(/^.*\./, '')] ?? 'image/jpeg'
  const copy = await inTurn(() => ({ picture: files.read(path), type, quality: quality / 100 }))
  return copy && files.add(copy, name)
}

function inTurn(read: () => Compression) {
  const turn = queue.then(() => inWorker(read()))
  queue = turn.catch(() => {})
  return turn
}

/** The page keeps answering meanwhile, and the memory goes with the worker. */
async function inWorker(compression: Compression): Promise<Blob | null> {
  const worker = new Worker(new URL('./pictureWorker.ts', import.meta.url), { type: 'module' })
  try {
    return await new Promise((resolve, reject) => {
      worker.addEventListener('message', ({ data }) => resolve(data))
      worker.addEventListener('error', () => reject(new Error('the picture could not be compressed')))
      worker.postMessage(compression)
    })
  } finally {
    worker.terminate()
  }
}
