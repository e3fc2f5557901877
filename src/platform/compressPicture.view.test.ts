import { expect, test } from 'vitest'
import { compressPicture } from './compressPicture'
import { files } from './files'

async function photo(width: number, height: number, type = 'image/jpeg') {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d')!
  // Noise makes the file as large as a real photo.
  const grain = context.createImageData(width, 64)
  for (let at = 0; at < grain.data.length; at++) grain.data[at] = at % 4 === 3 ? 255 : Math.random() * 255
  for (let y = 0; y < height; y += 64) context.putImageData(grain, 0, y)
  return canvas.convertToBlob({ type, quality: 0.9 })
}

const sizeOf = async (path: string) => {
  const { width, height } = await createImageBitmap(await files.read(path))
  return [width, height]
}

test('compresses a 12-megapixel picture without blocking the page', async () => {
  const picture = await photo(4000, 3000)

  const start = performance.now()
  let longestPause = 0
  let last = start
  const watch = setInterval(() => {
    longestPause = Math.max(longestPause, performance.now() - last)
    last = performance.now()
  }, 5)
  const copy = await compressPicture(files.add(picture, 'IMG_0001.jpg'))
  clearInterval(watch)

  expect(longestPause).toBeLessThan((performance.now() - start) / 3)
  expect(await sizeOf(copy!)).toEqual([1920, 1440])
  expect((await files.read(copy!)).size).toBeLessThan(picture.size / 4)
})

test('keeps two pictures with the same name apart', async () => {
  const paths = [await photo(20, 10), await photo(30, 10)].map((picture) =>
    files.add(picture, 'IMG_0001.jpg'),
  )
  const copies = await Promise.all(paths.map((path) => compressPicture(path)))
  expect(await Promise.all(copies.map((copy) => sizeOf(copy!)))).toEqual([
    [20, 10],
    [30, 10],
  ])
})

test.each([
  ['a.png', 'a.png', 'image/png'],
  ['a.webp', 'a.webp', 'image/webp'],
  ['a.PNG', 'a.jpg', 'image/jpeg'],
  ['a', 'a.jpg', 'image/jpeg'],
])('writes the copy of %s as %s', async (name, copyName, type) => {
  const copy = await compressPicture(files.add(await photo(300, 2000, 'image/png'), name))
  expect(copy).toMatch(new RegExp(`/${copyName}$`))
  expect((await files.read(copy!)).type).toBe(type)
  expect(await sizeOf(copy!)).toEqual([300, 2000])
})

test('returns null for an unreadable picture and still compresses the next one', async () => {
  expect(await compressPicture(files.add(new Blob(['?']), 'a.jpg'))).toBeNull()
  expect(await compressPicture(files.add(await photo(10, 10), 'a.jpg'))).not.toBeNull()
})
