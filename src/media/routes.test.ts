import { expect, test } from 'vitest'
import { useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { openPlaceOnMap } from './routes'

useTestPages('/map')

test.each([
  [undefined, undefined],
  ['', ''],
  [0, 0],
])('shows a toast instead of the map for the coordinates (%s, %s)', (lat, lon) => {
  openPlaceOnMap(lat, lon)
  expect(pages.current!.path).toBe('/')
  expect(toasts.at(-1)).toBe('该地点没有坐标')
  openPlaceOnMap('22.5431', 114.0579)
  expect(pages.current!.path).toBe('/map')
})
