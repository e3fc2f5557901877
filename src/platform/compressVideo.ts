import { files } from './files'

interface Settings {
  onProgress(fraction: number): void
  signal: AbortSignal
}

/** Seconds without progress. Some phones' decoders never answer. */
const patience = 20

/** Null if the web view can't do it, or if the copy wouldn't be smaller. */
export async function compressVideo(path: string, settings: Settings): Promise<string | null> {
  const video = files.read(path)
  const copy = await inWorker(video, settings)
  return copy && copy.size < video.size ? files.add(copy, 'video.mp4') : null
}

/** Ending the worker also ends a decoder that hangs. */
function inWorker(video: Blob, { onProgress, signal }: Settings) {
  const worker = new Worker(new URL('./videoWorker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob | null>((resolve) => {
    let silence = 0
    // Unlike one long timer, it doesn't count the time in which the phone has paused the app.
    const watch = setInterval(() => {
      if (++silence > patience) end()
    }, 1000)
    const end = (copy: Blob | null = null) => {
      clearInterval(watch)
      worker.terminate()
      resolve(copy)
    }
    signal.addEventListener('abort', () => end())
    worker.addEventListener('error', () => end())
    worker.addEventListener('message', ({ data }) => {
      silence = 0
      if (typeof data !== 'number') return end(data)
      onProgress(data)
    })
    worker.postMessage(video)
  })
}
