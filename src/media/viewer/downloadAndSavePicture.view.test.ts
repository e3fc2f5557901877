import { expect, test } from 'vitest'
import { overlay } from '@/framework/overlays/overlay'
import type { Script } from '@/platform/standIn'
import { downloadAndSavePicture } from './downloadAndSavePicture'

declare const phone: { gallery: Script }

const picture = `${location.origin}/api/picture/river`

test.each([
  ['a picture that the gallery takes', picture, undefined, '图片已保存'],
  ['a picture that the gallery refuses', picture, new Error('full'), '保存失败'],
  ['a page that is none', `${location.origin}/`, undefined, '保存失败'],
  ['a picture that is missing', `${location.origin}/api/qiniu/files/none`, undefined, '保存失败'],
  ['an address that isn’t of the web', 'data:image/png;base64,AAAA', undefined, '保存失败'],
])('%s', async (_what, address, answer, said) => {
  phone.gallery.next('saveToGallery', answer)
  await downloadAndSavePicture(address)
  expect(overlay.shown?.text).toBe(said)
})
