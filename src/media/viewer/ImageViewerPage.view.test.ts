import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage, untilStill } from '@/framework/views/testViews'
import { files } from '@/platform/files'
import { openImageViewer } from './openImageViewer'

let pictures: string[]

beforeEach(async () => {
  const canvas = new OffscreenCanvas(40, 30)
  canvas.getContext('2d')!.fillRect(0, 0, 40, 30)
  const picture = await canvas.convertToBlob()
  const path = () => files.add(picture, 'picture.png')
  pictures = [path(), path(), '/missing.png', path(), path()]
  showOnPage().style.cssText = 'position: relative; height: 800px'
})

/** Drags in steps of one frame each, so that the gallery can follow. */
async function drag(x: number, y: number) {
  const stage = document.querySelector('.pswp__scroll-wrap')!
  await untilStill(() => {
    const { left, top } = stage.querySelector('img')!.getBoundingClientRect()
    return left + top
  })
  const touch = (type: string, part: number) =>
    stage.dispatchEvent(
      new PointerEvent(type, {
        clientX: 340 + x * part,
        clientY: 400 + y * part,
        pointerId: 1,
        pointerType: 'touch',
        bubbles: true,
        cancelable: true,
      }),
    )
  touch('pointerdown', 0)
  for (let step = 1; step <= 10; step++) {
    touch('pointermove', step / 10)
    await new Promise(requestAnimationFrame)
  }
  touch('pointerup', 1)
}

const viewers = () => pages.routes.filter(({ view }) => view.kind === 'overlay').length

test('starts at the given picture and swipes on, also past a broken one', async () => {
  await openImageViewer(pictures, 1)
  await expect.element(page.getByText('2/5')).toBeVisible()
  await drag(-300, 0)
  await expect.element(page.getByText('3/5')).toBeVisible()
  await drag(-300, 0)
  await expect.element(page.getByText('4/5')).toBeVisible()
})

test('closes after a drag down, but not after a drag up', async () => {
  const below = pages.current
  await openImageViewer(pictures)
  await expect.element(page.getByText('1/5')).toBeVisible()
  await drag(0, -250)
  expect(viewers()).toBe(1)
  await drag(0, 250)
  await expect.poll(viewers).toBe(0)
  expect(pages.current).toBe(below)
})

test('opens once after two taps, and closes after a tap', async () => {
  void openImageViewer(pictures.slice(0, 1))
  await openImageViewer(pictures.slice(0, 1))
  await expect.poll(viewers).toBe(1)
  await userEvent.click(page.getByText('1/1').element().parentElement!, { position: { x: 180, y: 400 } })
  await expect.poll(viewers).toBe(0)
})
