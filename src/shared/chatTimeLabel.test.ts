import { expect, test } from 'vitest'
import { chatTimeLabel } from './chatTimeLabel'

const now = new Date(2026, 2, 5, 12, 0)

test.each([
  [new Date(2026, 2, 5, 11, 57, 1), '刚刚'],
  [new Date(2026, 2, 5, 11, 57), '11:57'],
  [new Date(2026, 2, 5, 23, 0), '刚刚'],
  ['2026-03-04 23:10', '昨天 23:10'],
  ['2026-03-03 08:05', '前天 08:05'],
  ['2026-03-02', '03-02'],
  ['2025-12-31', '2025-12-31'],
  [null, '刚刚'],
])('labels %s as “%s”', (time, label) => {
  expect(chatTimeLabel(time, now)).toBe(label)
})
