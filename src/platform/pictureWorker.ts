import { isHeic } from './isHeic'

/** In pixels. Limiting the shorter side keeps very long pictures readable. */
const shorterSide = 1440

export interface Compression {
  picture: Blob
  type: string
  quality: number
}

async function decode(picture: Blob) {
  try {
    return await createImageBitmap(picture)
  } catch (error) {
    if (!(await isHeic(picture))) throw error
    const { decodeHeic } = await import('./decodeHeic')
    return decodeHeic(picture)
  }
}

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
  // Web views write a PNG if they don't support the type.
  return copy.type === type ? copy : null
}

addEventListener('message', ({ data }: MessageEvent<Compression>) =>
  compress(data).then(
    (copy) => postMessage(copy),
    () => postMessage(null),
  ),
)
