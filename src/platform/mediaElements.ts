import { files } from './files'

/** Opens a file in an element for as long as `use` takes; null when the web view can't read it. */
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
    return await use(element)
  } catch {
    return null
  } finally {
    element.removeAttribute('src')
  }
}

const newVideo = () => Object.assign(document.createElement('video'), { muted: true, playsInline: true })

/** In pixels, as it is seen; 0 by 0 when it can't be read. */
export async function measure(type: 'image' | 'video', address: string) {
  const size =
    type === 'video'
      ? await open(newVideo(), address, 'loadedmetadata', (video) => [video.videoWidth, video.videoHeight])
      : await open(new Image(), address, 'load', (image) => [image.naturalWidth, image.naturalHeight])
  const [width, height] = size ?? [0, 0]
  return { width, height }
}

/** Writes the picture that a video begins with; gives its path, or none when the web view can't play the video. */
export const videoFrame = (path: string): Promise<string | null> =>
  open(newVideo(), files.addressOf(path)!, 'loadeddata', async (video) => {
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight)
    canvas.getContext('2d')!.drawImage(video, 0, 0)
    return files.add(await canvas.convertToBlob({ type: 'image/jpeg', quality: 1 }), 'frame.jpg')
  })
