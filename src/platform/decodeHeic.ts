import loadDecoder from 'libheif-js/libheif-wasm/libheif-bundle.mjs'

/** Only for short-lived workers: the decoder blocks its thread and never frees its memory. */
export async function decodeHeic(photo: Blob) {
  const { HeifDecoder } = loadDecoder()
  const image = new HeifDecoder().decode(await photo.arrayBuffer()).find((image) => image.is_primary())
  if (!image) throw new Error('the file holds no image')
  const pixels = new ImageData(image.get_width(), image.get_height())
  const isDecoded = await new Promise((resolve) => image.display(pixels, resolve))
  if (!isDecoded) throw new Error('the image could not be decoded')
  return createImageBitmap(pixels)
}
