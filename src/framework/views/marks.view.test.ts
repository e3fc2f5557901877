import { expect, test } from 'vitest'
import { h } from 'vue'
import { show } from './testViews'
import CountBadge from './CountBadge.vue'
import RatingStars from './RatingStars.vue'

test.each([
  [0, 0],
  [3, 3],
  [3.2, 3.5],
  [3.7, 4],
  [5, 5],
])('shows a score of %f as %f red stars', (score, red) => {
  const place = show(() => h(RatingStars, { score }))
  const hidden = [...place.querySelectorAll<SVGElement>('svg.text-accent')].map(({ style }) =>
    parseFloat(style.clipPath.split(' ')[1]),
  )
  expect(hidden).toHaveLength(5)
  expect(hidden.reduce((stars, percent) => stars + 1 - percent / 100, 0)).toBe(red)
})

test.each([
  [0, ''],
  [99, '99'],
  [100, '99+'],
])('shows a count of %i as "%s"', (count, text) => {
  expect(show(() => h(CountBadge, { count })).textContent?.trim()).toBe(text)
})
