import { expect, test } from 'vitest'
import { bd09ToGcj, gcjToBd09, wgsToGcj } from './coordinates'

const point = (latitude: number, longitude: number) => ({ latitude, longitude })

test.each([
  [wgsToGcj, point(39.915, 116.404), point(39.91640428150164, 116.41024449916938)],
  [wgsToGcj, point(51.5007, -0.1246), point(51.5007, -0.1246)],
  [gcjToBd09, point(39.915, 116.404), point(39.92133699351021, 116.41036949371029)],
  [gcjToBd09, point(31.23, 121.47), point(31.236005, 121.476519)],
  [gcjToBd09, point(0, 0), point(0.006, 0.0065)],
  [bd09ToGcj, point(39.915, 116.404), point(39.90865673957631, 116.39762729119315)],
])('%o converts %o to %o', (convert, from, to) => {
  const { latitude, longitude } = convert(from)
  expect(latitude).toBeCloseTo(to.latitude, 6)
  expect(longitude).toBeCloseTo(to.longitude, 6)
})

test.each([point(39.9, 116.4), point(22.5431, 114.0579), point(43.8256, 87.6168), point(51.5007, -0.1246)])(
  'converts %o to BD-09 and back with an error of less than a metre',
  (from) => {
    const there = bd09ToGcj(gcjToBd09(from))
    expect(Math.abs(there.latitude - from.latitude)).toBeLessThan(5e-6)
    expect(Math.abs(there.longitude - from.longitude)).toBeLessThan(5e-6)
  },
)
