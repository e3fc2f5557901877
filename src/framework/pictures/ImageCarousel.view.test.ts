/*
 * Scrolls the carousel to chosen positions and compares its badge and height with the pictures'
 * proportions, which are read from the width and height in their addresses.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '../views/testViews'
import ImageCarousel from './ImageCarousel.vue'

const picture = (height: number) => `https://a.cn/${height}.jpg?w=1000&h=${height}`

test('adapts its height to the pictures while swiping, and loops', async () => {
  const onTap = vi.fn()
  const place = show(() =>
    h(ImageCarousel, {
      pictures: [700, 900, 1100].map(picture),
      initialIndex: -1,
      showPageBadge: true,
      onTap,
    }),
  )
  const strip = place.querySelector<HTMLElement>('.snap-x')!
  // Snapping would pull the strip away from positions between two pictures.
  strip.style.scrollSnapType = 'none'
  const width = strip.clientWidth
  // The height is given in percent of the width, so 1000 by 700 reads as 70.
  const seen = () => [
    place.querySelector('p')!.textContent.trim(),
    Math.round((strip.offsetHeight / width) * 100),
  ]
  // The index -1 is out of range and leads to the first picture.
  expect(seen()).toEqual(['1/3', 70])

  // Position 1 is the first picture. Halfway to the second, at 1.5, the height is (70 + 90) / 2 =
  // 80 and the badge already names the second. Positions 0 and 4 hold repeats of the last and the
  // first.
  for (const [at, badge, height] of [
    [1.5, '2/3', 80],
    [2, '2/3', 90],
    [3, '3/3', 110],
    // The first picture follows the last one, and vice versa.
    [4, '1/3', 70],
    [0, '3/3', 110],
  ] as const) {
    strip.scrollLeft = at * width
    await expect.poll(seen).toEqual([badge, height])
  }
  // From the repeat at 0 the strip has jumped to the real third picture.
  expect(strip.scrollLeft).toBe(3 * width)
  // The other pictures are inert, so this finds the current one.
  await page.elementLocator(place.querySelector('div:not([inert]) > button')!).click()
  expect(onTap).toHaveBeenCalledExactlyOnceWith(2)
})

test('shows one dot for one picture, and nothing without pictures', () => {
  const one = show(() => h(ImageCarousel, { pictures: [picture(900)], initialIndex: 7 }))
  expect(one.querySelectorAll('i')).toHaveLength(1)
  expect(show(() => h(ImageCarousel, { pictures: [] })).textContent).toBe('')
})
