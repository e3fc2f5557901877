/*
 * Checks the height derived from a picture's address, with its limits and its fallback.
 */
import { expect, test } from 'vitest'
import { heightOfWidth } from './pictureShape'

// 1000 / 750 = 1.33 is cut to 470 / 375, about 1.25, and 100 / 750 = 0.13 is raised to 2 / 3,
// which also stands in for missing or unreadable sizes.
test.each([
  ['https://a.cn/1.jpg', 2 / 3],
  ['https://a.cn/1.jpg?w=750&h=600', 0.8],
  ['https://a.cn/1.jpg?h=1000&w=750', 470 / 375],
  ['https://a.cn/1.jpg?w=750&h=100', 2 / 3],
  ['https://a.cn/1.jpg?w=x&h=600', 2 / 3],
  ['https://a.cn/1.jpg?view=2&w=750&h=600', 0.8],
])('returns the height of %s: %f', (address, height) => {
  expect(heightOfWidth(address)).toBeCloseTo(height)
})
