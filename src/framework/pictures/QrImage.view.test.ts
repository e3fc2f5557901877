/*
 * Draws QR codes in the browser, photographs them and reads them back with an independent decoder,
 * so that a code counts as right only if it can be scanned.
 */
import jsQR from 'jsqr'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import QrImage from './QrImage.vue'
import { show } from '../views/testViews'

async function scan(text: string) {
  // Decoders need a light margin around the code.
  show(() => h('div', { class: 'bg-white p-20' }, h(QrImage, { text, class: 'size-300' })))
  const base64 = await page.getByLabelText('qr code').screenshot({ save: false })
  const picture = new Image()
  picture.src = `data:image/png;base64,${base64}`
  await picture.decode()
  const { width, height } = picture
  const canvas = new OffscreenCanvas(width, height).getContext('2d')!
  canvas.drawImage(picture, 0, 0)
  // The decoder takes raw RGBA pixels, hence the way through a canvas; it returns null if it finds
  // no code.
  return jsQR(canvas.getImageData(0, 0, width, height).data, width, height)
}

// The long text has 60 characters of three bytes in UTF-8, 180 bytes together, and needs a larger
// code.
test.each([
  { text: '13800000000', version: 1 },
  { text: '澄川里'.repeat(20), version: 8 },
])('draws a readable code of version $version', async ({ text, version }) => {
  expect(await scan(text)).toMatchObject({ data: text, version })
})
