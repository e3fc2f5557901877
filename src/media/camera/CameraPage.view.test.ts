/*
 * Drives the real camera page in a browser, with a drawn canvas in place of the camera. The tests
 * open it through `takeWithCamera`, press its buttons and await the picked file, while `streams`
 * collects each stream handed out, to show whether the camera was released.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { translate } from '@/framework/texts/translations'
import { showOnPage } from '@/framework/views/testViews'
import { permissions } from '@/platform/permissions'
import type { PickedMediaFile } from '../picking/PickedMediaFile'
import { takeWithCamera } from '../picking/takeWithCamera'

declare const phone: { shell: { emit(event: string, value: string): void } }

const shutter = page.getByRole('button', { name: translate('camera_action_shoot_hint') })
const send = page.getByRole('button', { name: translate('camera_confirm') })

let streams: MediaStream[]
let taking: Promise<PickedMediaFile[]>
/**
 * One entry per opened stream, in order: true while at least one of its tracks still runs.
 */
const live = () => streams.map((stream) => stream.getTracks().some(({ readyState }) => readyState === 'live'))

function film() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 64, height: 48 })
  const pen = canvas.getContext('2d')!
  // Redraws all the time, because a captured canvas delivers new frames only when it changes.
  setInterval(() => pen.fillRect(0, 0, Math.random() * 64, 48), 30)
  streams.push(canvas.captureStream())
  return streams.at(-1)!
}

beforeEach(() => {
  streams = []
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => film())
  // The browser throws when asked to capture a pointer that isn't active, and the dispatched event
  // below has no real pointer behind it.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockImplementation(() => {})
  showOnPage().style.cssText = 'position: relative; height: 800px'
})

test('stops recording at the maximum length', async () => {
  taking = takeWithCamera({ longestVideo: 2 })
  await expect.element(shutter).toBeEnabled()
  // No `pointerup` follows, so only the time limit can end this recording.
  shutter.element().dispatchEvent(new PointerEvent('pointerdown', { pointerId: 1 }))
  await send.click()
  const [{ isVideo, asset }] = await taking
  expect(isVideo).toBe(true)
  expect(asset.seconds).toBeGreaterThan(1.5)
  await expect.poll(live).toEqual([false])
})

test('turns the camera off in the background and on again afterwards', async () => {
  taking = takeWithCamera()
  await expect.element(shutter).toBeEnabled()
  phone.shell.emit('lifecycle', 'paused')
  expect(live()).toEqual([false])
  await expect.element(shutter).toBeDisabled()
  phone.shell.emit('lifecycle', 'resumed')
  await shutter.click()
  await send.click()
  const [{ asset }] = await taking
  expect(asset).toMatchObject({ type: 'image', width: 64, height: 48 })
  // Two entries, as returning from the background opened a second stream.
  await expect.poll(live).toEqual([false, false])
})
