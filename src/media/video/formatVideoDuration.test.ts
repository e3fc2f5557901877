import { expect, test } from 'vitest'
import { formatVideoDuration } from './formatVideoDuration'

test.each([
  [0, '00:00'],
  [5.9, '00:05'],
  [600, '10:00'],
  [4500, '01:15:00'],
  [360001, '100:00:01'],
])('formats %s seconds as %s', (seconds, text) => expect(formatVideoDuration(seconds)).toBe(text))
