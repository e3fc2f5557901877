/*
 * Tests both media grids in a browser, from the picker to the files on a test server.
 * `PhotoUploadGrid` uploads pictures as soon as they are picked, `MediaGrid` only on submit, so
 * the tests hold back, fail or delay uploads at different moments. Pictures are recognised by
 * their width, which is read back from the stored file. The helpers that show a grid return a form
 * whose list follows the user's changes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, shallowReactive } from 'vue'
import heic from '../../../e2e/photo.heic?url'
import portrait from '../../../backend/media/videos/portrait.webm?url'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage } from '@/framework/views/testViews'
import { ApiClientSettings } from '@/net/apiClientSettings'
import { globalSettings } from '@/data/globalSettings'
import { HeaderInterceptor } from '@/net/interceptors'
import { KeyValueStore } from '@/data/keyValueStore'
import { toasts } from '@/framework/overlays/testToasts'
import { storeCredentials } from '@/data/storedKeys'
import { files } from '@/platform/files'
import type { Script } from '@/platform/standIn'
import { upload } from '@/platform/upload'
import { storedPictures, type EditorPicture } from './EditorPicture'
import MediaGrid from './MediaGrid.vue'
import { RemoteMediaItem, storedMedia, uploadPictures, type MediaGridItem } from './mediaItems'
import PhotoUploadGrid from './PhotoUploadGrid.vue'

const { camera } = (globalThis as unknown as { phone: { camera: Script } }).phone

beforeEach(async () => {
  await KeyValueStore.open()
  globalSettings.apiBaseUrl = '/api'
  ApiClientSettings.interceptors = async () => [new HeaderInterceptor()]
  storeCredentials({ uToken: 'token-13800000000-0' })
})

/**
 * Tells the test server how to answer storage requests, for example with an error status or a
 * delay. Fields in `response` are sent along with the path.
 */
const setStorageResponse = (response: object) =>
  fetch('/_test/answer', { method: 'POST', body: JSON.stringify({ path: '/qiniu/', ...response }) })

/** All pictures have the same name. Tests identify them by their width. */
async function photo(width: number) {
  const canvas = new OffscreenCanvas(width, 20)
  canvas.getContext('2d')!.fillRect(0, 0, width, 20)
  return new File([await canvas.convertToBlob()], 'photo.png', { type: 'image/png' })
}
const film = async () => new File([await (await fetch(portrait)).blob()], 'film.webm', { type: 'video/webm' })
/**
 * Shrinks the whole picture to a single pixel and looks at red, green and blue. Alpha is left out,
 * since it is 255 even for solid black.
 */
const isBlackAt = async (address: string | null) => {
  const drawing = new OffscreenCanvas(1, 1).getContext('2d')!
  drawing.drawImage(await createImageBitmap(await (await fetch(address!)).blob()), 0, 0, 1, 1)
  return drawing
    .getImageData(0, 0, 1, 1)
    .data.slice(0, 3)
    .every((color) => !color)
}
/**
 * Decodes the file itself, so the result doesn't depend on the size written in the address.
 */
const widthAt = async (address: string | null) =>
  (await createImageBitmap(await (await fetch(address!)).blob())).width

const pick = async (from: string, ...picked: File[]) => {
  // The answer has to be queued first, because the second click below opens the picker.
  camera.next('openAlbumPicker', picked)
  await page.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: from }).click()
}

function showPhotoGrid() {
  // Shallow, so replacing the list renders the grid again while the entries stay the same objects.
  // `storedPictures` compares them by identity.
  const form = shallowReactive({ pictures: [] as EditorPicture[] })
  const update = (pictures: EditorPicture[]) => (form.pictures = pictures)
  showOnPage(() => h(PhotoUploadGrid, { max: 3, modelValue: form.pictures, 'onUpdate:modelValue': update }))
  return form
}

test('shows pictures immediately and submits them in the order of their tiles', async () => {
  const form = showPhotoGrid()
  // Taken before the spy replaces it, so the held call can still do the real upload later.
  const { put } = upload
  let sendFirst = () => {}
  const held = new Promise<void>((resolve) => (sendFirst = resolve))
  // Holds back only one upload, and later calls go through. One picture is therefore stored while
  // the other still shows its progress.
  vi.spyOn(upload, 'put').mockImplementationOnce((...picture) => held.then(() => put(...picture)))
  await pick('相册', await photo(31), await photo(32))
  await expect.element(page.getByRole('progressbar', { name: '上传中' }).first()).toBeVisible()
  await expect.element(page.getByRole('button', { name: '照片2' })).toBeVisible()
  await expect.poll(() => form.pictures.filter(({ pictureUrl }) => pictureUrl)).toHaveLength(1)

  sendFirst()
  const stored = await storedPictures(() => form.pictures)
  // The order follows the tiles, not the moment at which each upload finished.
  expect(await Promise.all(stored.map(({ pictureUrl }) => widthAt(pictureUrl)))).toEqual([31, 32])
  await expect.element(page.getByRole('progressbar')).not.toBeInTheDocument()
})

test('offers to retry a failed upload and to remove the picture', async () => {
  const form = showPhotoGrid()
  // Two failures: the upload on picking uses up the first, the attempt by `storedPictures` the
  // second. The tap on the retry button then succeeds.
  await setStorageResponse({ status: 400, times: 2 })
  await pick('相册', await photo(40))
  const retry = page.getByRole('button', { name: '重试' })
  await expect.element(retry).toBeVisible()
  expect(toasts).toEqual(['上传失败'])
  // The failed picture is still in the form, so the error is passed on instead of starting another
  // round.
  await expect(storedPictures(() => form.pictures)).rejects.toThrow('上传失败')

  await retry.click()
  await expect.element(retry).not.toBeInTheDocument()
  await expect.poll(() => form.pictures[0].pictureName).toBeTruthy()

  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => form.pictures).toEqual([])
})

test('releases the picked files when the page closes', async () => {
  const form = showPhotoGrid()
  await pick('相册', await photo(45))
  await expect.poll(() => form.pictures[0]?.localPreview).toBeTruthy()
  // Read while the page is open, as the path is needed for the check after closing.
  const { localPreview } = form.pictures[0]
  expect(files.addressOf(localPreview)).not.toBeNull()
  void pages.open('/', { duplicates: true })
  await expect.element(page.getByRole('button', { name: '照片1' })).toBeVisible()
  pages.current!.close()
  await expect.poll(() => files.addressOf(localPreview)).toBeNull()
})

function showMediaGrid(items: MediaGridItem[] = [], { max = 2, editable = true } = {}) {
  const form = shallowReactive({ items })
  const update = (items: MediaGridItem[]) => (form.items = items)
  const settings = { max, editable, 'onUpdate:modelValue': update }
  showOnPage(() => h(MediaGrid, { ...settings, modelValue: form.items }))
  return form
}

test('uploads the picked pictures on submit', async () => {
  const form = showMediaGrid([new RemoteMediaItem('/1.png')])
  await pick('相册', await photo(50), await photo(51))
  // The grid holds two items and one is there already, so only the first of the two photos fits.
  await expect.poll(() => form.items.length).toBe(2)
  await expect.element(page.getByRole('button', { name: '添加' })).not.toBeInTheDocument()
  // Uploaded files come before the kept ones, so the first result is the new photo, although it is
  // second in the form.
  const [{ url, isVideo }] = await uploadPictures(form.items)
  expect([isVideo, await widthAt(url)]).toEqual([false, 50])
  expect(url).toMatch(/\?w=50&h=20$/)
})

test.each([
  ['pictures', [new RemoteMediaItem('/1.png')], '照片1'],
  ['a video', [new RemoteMediaItem('/1.mp4', '/1.png', true)], '视频'],
])('has no buttons to edit %s in a read-only grid', async (_what, items, name) => {
  showMediaGrid(items, { editable: false })
  await expect.element(page.getByRole('button', { name })).toBeVisible()
  // The single button is the item itself, which leaves none for adding or removing.
  expect(page.getByRole('button').elements()).toHaveLength(1)
})

test('takes a single video, uploads it with its cover, and accepts pictures after its removal', async () => {
  const form = showMediaGrid()
  await pick('相册', await photo(60), await film())
  // Picked together with a photo, the video is the only one kept.
  await expect.poll(() => form.items.map(({ isVideo }) => isVideo)).toEqual([true])

  const [{ url, preview, isVideo }] = await uploadPictures(form.items)
  expect(isVideo).toBe(true)
  expect((await fetch(url)).headers.get('Content-Type')).toBe('video/webm')
  // For a video the size is added to the address of the cover, not to that of the film.
  expect(preview).toMatch(/\?w=360&h=640$/)
  // A black cover would mean that no real frame of the film was captured.
  expect([await widthAt(preview), await isBlackAt(preview)]).toEqual([360, false])

  await page.getByRole('button', { name: '视频' }).click()
  await expect.element(page.getByRole('slider', { name: '播放进度' })).toBeVisible()
  await pages.back()
  await page.getByRole('button', { name: '删除' }).click()
  // The tile and the dialog both have a button with this name, so the search is limited to the
  // dialog.
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await expect.element(page.getByRole('button', { name: '添加' })).toBeVisible()
  expect(form.items).toEqual([])
})

test('rejects files that are no pictures or videos', async () => {
  const form = showMediaGrid()
  // Name and type claim a picture, but the content is plain text. The grid has to look at the
  // content to reject it.
  const text = new File(['Hello'], 'text.jpg', { type: 'image/jpeg' })
  await pick('相册', text, new File([], 'empty.mp4', { type: 'video/mp4' }), await photo(20))
  await expect.poll(() => form.items.length).toBe(1)
  // One message covers both rejected files.
  expect(toasts).toEqual(['无法识别的文件没有添加'])
})

test('shows HEIC photos, uploads them as JPEG and removes broken ones', async () => {
  const form = showMediaGrid([], { max: 4 })
  const whole = await (await fetch(heic)).blob()
  // The middle file is cut off after 500 bytes. None of the three is given a type, so only name
  // and content can identify them.
  const photos = [whole, whole.slice(0, 500), whole].map(
    (part, index) => new File([part], `IMG_${index}.HEIC`),
  )
  await pick('相册', ...photos)
  await expect.element(page.getByRole('button', { name: '照片3' })).toBeVisible()
  const stored = await storedMedia(() => form.items)
  // Everything up to the last dot is removed, which leaves the extension and the size. Two entries
  // remain of the three picked.
  expect(stored.map(({ url }) => url.replace(/^.*\./, ''))).toEqual(Array(2).fill('jpg?w=48&h=32'))
  expect(await widthAt(stored[1].url)).toBe(48)
  expect(toasts).toEqual(['无法识别的文件没有添加'])
})

test('stops waiting for an upload when its picture is removed', async () => {
  const form = showPhotoGrid()
  await setStorageResponse({ delay: 20_000 })
  await pick('相册', await photo(70), await photo(71))
  // Either upload may be the delayed one, so the test waits until one picture has an address and
  // then looks for the other.
  await expect.poll(() => form.pictures.filter(({ pictureUrl }) => pictureUrl).length).toBe(1)
  const storing = storedPictures(() => form.pictures)
  const late = form.pictures.findIndex(({ pictureUrl }) => pictureUrl === null)
  await page.getByRole('button', { name: '删除' }).nth(late).click()
  await page.getByRole('button', { name: '确定' }).click()
  const stored = await storing
  // With `late` 0 the first photo was removed and 71 is left, with 1 it is 70.
  expect(await widthAt(stored[0].pictureUrl)).toBe(late ? 70 : 71)
  expect(stored).toHaveLength(1)
  // Removing a picture during its upload must not be reported as a failure.
  expect(toasts).toEqual([])
})

test('submits pictures added or removed during an upload', async () => {
  const form = showMediaGrid()
  await pick('相册', await photo(80))
  await expect.poll(() => form.items.length).toBe(1)
  // Set after picking, because this grid uploads only on submit. The delay therefore meets the
  // upload of photo 80.
  await setStorageResponse({ delay: 20_000 })
  const storing = storedMedia(() => form.items)
  await expect.element(page.getByRole('progressbar', { name: '上传中' })).toBeVisible()
  await pick('相册', await photo(81))
  await page.getByRole('button', { name: '删除' }).first().click()
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  // The form's list was replaced during the upload, so `storedMedia` starts over with the current
  // one. Photo 81 is uploaded and the removed photo 80 is not returned.
  expect((await storing).map(({ url }) => url.split('?')[1])).toEqual(['w=81&h=20'])
})
