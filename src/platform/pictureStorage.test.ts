import { expect, test } from 'vitest'
import { withMaxWidth, proportionsOf } from './pictureStorage'

const picture = 'https://pictures.example.com/river.jpg'

test.each([
  [`${picture}?w=1000&h=1500`, 1.5, `${picture}?imageView2/2/w/500`],
  [`${picture}?w=400&h=200`, 0.5, `${picture}?w=400&h=200`],
  [`${picture}?w=0&h=0`, null, `${picture}?w=0&h=0`],
  [`${picture}?token=a&w=1000&h=1500`, 1.5, `${picture}?token=a&w=1000&h=1500`],
  [picture, null, picture],
])(
  'reads the proportions of %s as %s, and limits its width to 500 with %s',
  (address, proportions, narrow) => {
    expect(proportionsOf(address)).toBe(proportions)
    expect(withMaxWidth(address, 500)).toBe(narrow)
  },
)
