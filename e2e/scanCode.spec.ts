/*
 * Checks the scanner with a film in place of the camera. When the module loads, it draws a QR code
 * into a single grey frame and writes it to the temporary directory, so the file is there before a
 * browser is launched with it. The tests then cover a code that is read, hurried taps and a
 * refused camera.
 */
import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { create } from 'qrcode'
import { expect, test } from './app'

/** A video file that replaces the camera, with a QR code in the middle. */
const film = join(tmpdir(), `scanned-code-${process.pid}.y4m`)
const [width, height, dot] = [640, 480, 4]
const { modules } = create('vorneluser://page/myCouponList')
/**
 * Turns a pixel into a module of the code, centred in the frame. With 29 modules, x = 320 gives
 * floor(0 / 4 + 14.5) = 14, the middle column, and x = 378 gives 29, which is outside and stays
 * white.
 */
const isDark = (x: number, y: number) => {
  const [column, row] = [
    [x, width],
    [y, height],
  ].map(([at, length]) => Math.floor((at - length / 2) / dot + modules.size / 2))
  const isInside = Math.min(column, row) >= 0 && Math.max(column, row) < modules.size
  return isInside && modules.get(row, column) === 1
}
const brightness = Buffer.from(
  Array.from({ length: width * height }, (_, place) =>
    isDark(place % width, Math.floor(place / width)) ? 0 : 255,
  ),
)
/**
 * C420 stores two colour planes at a quarter of the size each, together half a byte per pixel, and
 * 128 is neutral.
 */
const noColour = Buffer.alloc((width * height) / 2, 128)
writeFileSync(
  film,
  Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 C420\nFRAME\n`), brightness, noColour]),
)

test.use({
  launchOptions: ({ launchOptions }, use) =>
    use({
      ...launchOptions,
      args: [
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${film}`,
      ],
    }),
})

test('opens the page of a scanned code', async ({ app, page }) => {
  await app.signIn()
  await app.phoneAtStart({ permissions: "permissions.camera = 'granted'" })
  await app.open()
  await page.getByRole('button', { name: '扫一扫' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  await expect(page.locator('.page')).toHaveCount(2)
})

test('asks once for the camera after two quick taps', async ({ app, page }) => {
  await app.signIn()
  await app.open()
  await page.getByRole('button', { name: '扫一扫' }).dblclick()
  const question = page.getByRole('alertdialog', { name: /使用相机/ })
  // If two questions were open, this would close the upper one and the count below would find the
  // other.
  await question.last().getByRole('button', { name: '取消' }).click()
  await expect(question).toHaveCount(0)
})

test('returns from the settings to the page that opened the scanner', async ({ app, page }) => {
  await page.addInitScript(() => {
    const { mediaDevices } = navigator
    const open = mediaDevices.getUserMedia.bind(mediaDevices)
    // Refuses the first call and puts the real method back, so a second attempt gets the film.
    mediaDevices.getUserMedia = async () => {
      mediaDevices.getUserMedia = open
      throw new DOMException('', 'NotAllowedError')
    }
  })
  await app.signIn()
  await app.open('/scanCode')
  await page.getByRole('button', { name: '前往设置' }).click()
  await app.phone("phone.shell.emit('lifecycle', 'paused'); phone.shell.emit('lifecycle', 'resumed')")
  await expect(page.locator('.page')).toHaveCount(1)
})
