import { expect, test } from 'vitest'
import { compressPicture } from './compressPicture'
import { files } from './files'

async function photo(width: number, height: number, type = 'image/jpeg') {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d')!
  // Grain, as a real photo has it, makes the file as large as one.
  const grain = context.createImageData(width, 64)
  for (let at = 0; at < grain.data.length; at++) grain.data[at] = at % 4 === 3 ? 255 : Math.random() * 255
  for (let y = 0; y < height; y += 64) context.putImageData(grain, 0, y)
  return canvas.convertToBlob({ type, quality: 0.9 })
}

const sizeOf = async (path: string) => {
  const { width, height } = await createImageBitmap(await files.read(path))
  return [width, height]
}

test('pictures of 12 megapixels get small copies while the page keeps answering', async () => {
  const picture = await photo(4000, 3000)
  const paths = ['IMG_0001.jpg', 'IMG_0001.jpg', 'IMG_0002.jpeg'].map((name) => files.add(picture, name))

  let longestPause = 0
  let last = performance.now()
  const watch = setInterval(() => {
    longestPause = Math.max(longestPause, performance.now() - last)
    last = performance.now()
  }, 5)
  const copies = await Promise.all(paths.map((path) => compressPicture(path)))
  clearInterval(watch)

  expect(longestPause).toBeLessThan(250)
  expect(new Set(copies).size).toBe(3)
  expect(await sizeOf(copies[0]!)).toEqual([1920, 1440])
  expect((await files.read(copies[0]!)).size).toBeLessThan(picture.size / 4)
})

test.each([
  ['a.png', 'image/png'],
  ['a.webp', 'image/webp'],
  ['a.PNG', 'image/jpeg'],
  ['a', 'image/jpeg'],
])('%s becomes %s', async (name, type) => {
  const copy = await compressPicture(files.add(await photo(300, 2000, 'image/png'), name))
  expect(copy).toMatch(new RegExp(`${name}$`))
  expect((await files.read(copy!)).type).toBe(type)
  expect(await sizeOf(copy!)).toEqual([300, 2000])
})

test('what can’t be read or written has no copy, and the next picture still gets one', async () => {
  expect(await compressPicture(files.add(new Blob(['?']), 'a.jpg'))).toBeNull()
  expect(await compressPicture(files.add(await photo(10, 10), 'a.heic'))).toBeNull()
  expect(await compressPicture(files.add(await photo(10, 10), 'a.jpg'))).not.toBeNull()
})
