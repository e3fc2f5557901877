/*
 * Measures the entry strip and the carousel picture in the browser and checks what their taps
 * report.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '../views/testViews'
import CarouselPicture from './CarouselPicture.vue'
import EntryStrip from './EntryStrip.vue'

test('fits five entries into the width, reports taps and shows the scroll position', async () => {
  const onTap = vi.fn()
  // Seven entries are two more than fit, so the strip can scroll.
  const items = [...'一二三四五六七'].map((text) => ({ text, image: 'ic_empty' }))
  const place = show(() => h(EntryStrip<(typeof items)[0]>, { items, onTap }))
  const entry = (name: string) => page.getByRole('button', { name })
  // The fifth entry ends exactly at the right edge of the screen.
  expect(entry('五').element().getBoundingClientRect().right).toBeCloseTo(innerWidth, 0)

  const thumb = place.querySelector<HTMLElement>('[style*=translate]')!
  // The thumb's position is a text with a unit, which parseFloat drops.
  const progress = () => parseFloat(thumb.style.translate)
  expect(progress()).toBe(0)
  // The last entry is out of sight, so the click first scrolls it into view. That moves the strip
  // to its end and the thumb to 100.
  await entry('七').click()
  expect(onTap).toHaveBeenCalledExactlyOnceWith(6, items[6])
  await expect.poll(progress).toBe(100)
})

test('uses the proportions in the picture’s URL', async () => {
  const onTap = vi.fn()
  const url = 'https://a.cn/1.jpg?w=750&h=600'
  show(() => h(CarouselPicture, { url, onTap }))
  const picture = page.getByRole('button', { name: '查看图片' })
  const { width, height } = picture.element().getBoundingClientRect()
  // 600 / 750 = 0.8, at the full width of the screen.
  expect([width, height / width]).toEqual([innerWidth, expect.closeTo(0.8)])
  await picture.click()
  expect(onTap).toHaveBeenCalledExactlyOnceWith(url)
})
