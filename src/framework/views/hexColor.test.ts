import { expect, test } from 'vitest'
import { hexColor } from './hexColor'

test.each([
  ['212121', 1, '#212121ff'],
  ['#212121', 0.5, '#21212180'],
  ['0xFF212121', 0.5, '#212121ff'],
  ['xyz', 1, '#000000ff'],
])('the colour %s at %f', (text, opacity, color) => {
  expect(hexColor(text, opacity)).toBe(color)
})
