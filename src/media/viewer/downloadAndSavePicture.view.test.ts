import { expect, test } from 'vitest'
import { toasts } from '@/framework/overlays/testToasts'
import type { Script } from '@/platform/standIn'
import { downloadAndSavePicture } from './downloadAndSavePicture'

declare const phone: { gallery: Script }

const picture = `${location.origin}/api/picture/river`

test.each([
  ['a saved picture', picture, undefined, '图片已保存'],
  ['a picture that the gallery rejects', picture, new Error('full'), '保存失败'],
  ['an address of a web page', `${location.origin}/`, undefined, '保存失败'],
  ['a missing picture', `${location.origin}/api/qiniu/files/none`, undefined, '保存失败'],
  ['a data URL', 'data:image/png;base64,AAAA', undefined, '保存失败'],
])('shows the result for %s', async (_what, address, result, toast) => {
  phone.gallery.next('saveToGallery', result)
  await downloadAndSavePicture(address)
  expect(toasts.at(-1)).toBe(toast)
})
