import { isHeic } from './isHeic'

/** What a phone's whole screen can show of a picture, also of a very long one. */
const shorterSide = 1440

export interface Compression {
  picture: Blob
  type: string
  quality: number
}

/** The decoder for photos that the web view can't read is large, so it only loads when one comes. */
async function decode(picture: Blob) {
  try {
    return await createImageBitmap(picture)
  } catch (error) {
    if (!(await isHeic(picture))) throw error
    const { decodeHeic } = await import('./decodeHeic')
    return decodeHeic(picture)
  }
}

/** Makes the smaller copy of one picture. Bitmaps are large, so each goes as soon as it has been drawn. */
async function compress({ picture, type, quality }: Compression) {
  const bitmap = await decode(picture)
  const scale = Math.min(1, shorterSide / Math.min(bitmap.width, bitmap.height))
  const canvas = new OffscreenCanvas(Math.round(bitmap.width * scale), Math.round(bitmap.height * scale))
  const context = canvas.getContext('2d')!
  if (type === 'image/jpeg') {
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
  }
  context.imageSmoothingQuality = 'high'
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  bitmap.close()
  const copy = await canvas.convertToBlob({ type, quality })
  // A format that the web view can't write comes as another one.
  return copy.type === type ? copy : null
}

addEventListener('message', ({ data }: MessageEvent<Compression>) =>
  compress(data).then(
    (copy) => postMessage(copy),
    () => postMessage(null),
  ),
)
