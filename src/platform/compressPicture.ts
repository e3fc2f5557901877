import { files } from './files'
import type { Compression } from './pictureWorker'

const types: Record<string, string> = { png: 'image/png', webp: 'image/webp' }

let queue: Promise<unknown> = Promise.resolve()

/** Null if the web view can't do it. Takes one picture at a time, because each needs 50 MB of memory. */
export async function compressPicture(path: string, quality = 60): Promise<string | null> {
  const [, extension = 'jpg'] = /\.(png|webp)$/.exec(path) ?? []
  const name = `${path.replace(/^.*\/|\.[^./]*$/g, '')}.${extension}`
  const type = types[extension] ?? 'image/jpeg'
  const copy = await inTurn(() => ({ picture: files.read(path), type, quality: quality / 100 }))
  return copy && files.add(copy, name)
}

function inTurn(read: () => Compression) {
  const turn = queue.then(() => inWorker(read()))
  queue = turn.catch(() => {})
  return turn
}

/** A worker keeps the page responsive, and ending it frees the memory. */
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
