/*
 * Loads pictures and videos into elements outside the page to measure them or to take a frame.
 * `open` waits for the given event, lets a callback read the element and then unloads it. Any
 * failure on the way becomes null, which `measure` turns into zeros and `videoFrame` returns.
 */
import { files } from './files'

export interface MediaMeasures {
  /** In pixels, after rotation. */
  width: number
  height: number
  seconds: number
}

async function open<E extends HTMLImageElement | HTMLVideoElement, T>(
  element: E,
  address: string,
  loaded: string,
  use: (element: E) => T | Promise<T>,
) {
  try {
    await new Promise((resolve, reject) => {
      element.addEventListener(loaded, resolve, { once: true })
      element.addEventListener('error', reject, { once: true })
      element.src = address
    })
    // Without `await`, `finally` would unload the element while the callback still works with it,
    // and `catch` would miss its rejection.
    return await use(element)
  } catch {
    return null
  } finally {
    element.removeAttribute('src')
  }
}

const newVideo = () => Object.assign(document.createElement('video'), { muted: true, playsInline: true })

export async function measure(type: 'image' | 'video', address: string): Promise<MediaMeasures> {
  const measures =
    type === 'video'
      ? await open(newVideo(), address, 'loadedmetadata', async (video) => {
          // Must come first, because `duration` can be Infinity until then.
          await findDuration(video)
          return { width: video.videoWidth, height: video.videoHeight, seconds: video.duration }
        })
      : await open(new Image(), address, 'load', ({ naturalWidth: width, naturalHeight: height }) => {
          return { width, height, seconds: 0 }
        })
  return measures ?? { width: 0, height: 0, seconds: 0 }
}

const happens = (video: HTMLVideoElement, event: string) =>
  new Promise((resolve) => video.addEventListener(event, resolve, { once: true }))

/** Some recorded videos don't contain their duration. Seeking to the end determines it. */
export async function findDuration(video: HTMLVideoElement) {
  if (video.duration !== Infinity) return
  video.currentTime = Number.MAX_SAFE_INTEGER
  await happens(video, 'durationchange')
  // Goes back to the start, and waits for it, so that the caller gets the video as if untouched.
  video.currentTime = 0
  await happens(video, 'seeked')
}

/** Returns the path of the picture. */
export const videoFrame = (path: string): Promise<string | null> =>
  open(newVideo(), files.addressOf(path)!, 'loadeddata', async (video) => {
    // Web views draw nothing until the video has played or seeked.
    video.currentTime = 0.01
    await happens(video, 'seeked')
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight)
    canvas.getContext('2d')!.drawImage(video, 0, 0)
    // The picture stays in `files` until someone removes it by this path.
    return files.add(await canvas.convertToBlob({ type: 'image/jpeg', quality: 1 }), 'frame.jpg')
  })
