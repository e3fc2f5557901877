import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { nextTick } from 'vue'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage } from '@/framework/views/testViews'
import { KeyValueStore } from '@/data/keyValueStore'
import { toasts } from '@/framework/overlays/testToasts'
import { gcjToBd09, type GeoPoint } from '@/platform/coordinates'
import { mapService } from '@/platform/map'
import { permissions } from '@/platform/permissions'
import { pickPlace } from './pickPlace'

const library = { latitude: 22.5, longitude: 114 }
const near = ({ latitude, longitude }: GeoPoint) => ({
  latitude: expect.closeTo(latitude, 5),
  longitude: expect.closeTo(longitude, 5),
})

const row = (name: string | RegExp) => page.getByRole('button', { name })
const search = page.getByPlaceholder('请输入关键词')

beforeEach(async () => {
  vi.restoreAllMocks()
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((found) =>
    found({ coords: { latitude: 51.5, longitude: 0 } } as GeolocationPosition),
  )
  await KeyValueStore.open()
  showOnPage()
  pages.install([{ path: '/map', page: () => import('./MapPage.vue') }], () => null)
})

test('lists places near the user, and others after the map is dragged', async () => {
  const found = [{ name: '图书馆', address: '书院路 1 号', location: gcjToBd09(library) }, { name: '无名湖' }]
  vi.spyOn(mapService, 'reverseGeocode').mockImplementation(async (location) => ({
    description: `${location.longitude.toFixed(3)} 附近`,
    location,
    places: found,
  }))
  const picked = pickPlace()
  const here = row('0.006 附近')
  await expect.element(here).toBeVisible()
  const canvas = page.elementLocator(document.querySelector('canvas')!)
  const { clientWidth, clientHeight } = canvas.element()
  const pin = { x: clientWidth / 2, y: clientHeight / 2 }
  await userEvent.dragAndDrop(canvas, canvas, { sourcePosition: pin, targetPosition: { ...pin, x: 20 } })
  await expect.element(here).not.toBeInTheDocument()

  await row('无名湖').click()
  expect(toasts).toEqual(['该地点没有坐标，请选择其他地点'])
  await row('图书馆').click()
  expect(await picked).toEqual({ name: '图书馆', address: '书院路 1 号', location: near(library) })
})

test('keeps the map where the user has moved it when their position arrives late', async () => {
  let locate = (_position: GeolocationPosition) => {}
  vi.mocked(navigator.geolocation.getCurrentPosition).mockImplementation((found) => void (locate = found))
  vi.spyOn(mapService, 'reverseGeocode').mockImplementation(async ({ longitude }) => ({
    description: longitude.toFixed(3),
  }))
  void pickPlace()
  await expect.element(row(/^\d/)).toBeVisible()
  const canvas = page.elementLocator(document.querySelector('canvas')!)
  const rows = () => document.querySelector('ul')!.textContent
  await userEvent.dragAndDrop(canvas, canvas, {
    sourcePosition: { x: 300, y: 200 },
    targetPosition: { x: 100, y: 200 },
  })
  locate({ coords: { latitude: 51.5, longitude: 0 } } as GeolocationPosition)
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(rows()).toMatch(/^114/)
})

test('offers to retry when the map, the places or a search fail', async () => {
  // A position would move the map and load the places again.
  vi.mocked(navigator.geolocation.getCurrentPosition).mockImplementation(() => {})
  const offline = new Error('offline')
  const create = vi.spyOn(mapService, 'createMapView').mockRejectedValueOnce(offline)
  const geocode = vi.spyOn(mapService, 'reverseGeocode').mockRejectedValue(offline)
  vi.spyOn(mapService, 'searchSuggestions').mockRejectedValueOnce(offline)
  void pickPlace()
  await row('重新加载').click()
  expect(create).toHaveBeenCalledTimes(2)
  // The map has loaded, the places haven't.
  await expect.poll(() => geocode.mock.calls.length).toBeGreaterThan(0)
  await expect.element(row('重新加载')).toBeVisible()
  geocode.mockRestore()
  await row('重新加载').click()
  await expect.element(row(/附近/).first()).toBeVisible()
  await search.fill('书')
  await expect.poll(() => toasts).toEqual(['搜索失败，请重试'])
})

test('searches places and ignores late responses to older keywords', async () => {
  const searches = vi.spyOn(mapService, 'searchSuggestions').mockImplementation(async (keyword) => {
    if (keyword === '书') await new Promise((resolve) => setTimeout(resolve, 100))
    return [{ key: `${keyword}店`, city: '', address: '书院路 2 号', location: gcjToBd09(library) }]
  })
  const picked = pickPlace()
  await search.fill('书')
  await search.clear()
  await Promise.all(searches.mock.results.map(({ value }) => value))
  expect(row('书店').query()).toBeNull()
  await search.fill('花')
  await row('花店').click()
  expect(await picked).toEqual({ name: '花店', address: '书院路 2 号', location: near(library) })
})

test('says when a search finds no place, until the back key ends the search', async () => {
  vi.spyOn(mapService, 'searchSuggestions').mockResolvedValue([])
  void pickPlace()
  await search.fill('书')
  await expect.element(page.getByText('没有找到相关地点')).toBeVisible()
  await pages.back()
  await expect.element(search).toHaveValue('')
  await expect.element(page.getByText('没有找到相关地点')).not.toBeInTheDocument()
})

test('keeps the map until its page has gone', async () => {
  void pickPlace()
  const canvas = () => document.querySelector('canvas')
  await expect.poll(canvas).not.toBeNull()
  pages.current!.close()
  await nextTick()
  expect(canvas()).not.toBeNull()
  await expect.poll(canvas).toBeNull()
})

test('shows a place and opens directions in a map app', async () => {
  vi.spyOn(mapService, 'reverseGeocode').mockResolvedValue({ description: '图书馆附近' })
  const directions = vi.spyOn(mapService, 'showDirections')
  void pages.open('/map', { arguments: { type: 'normal', lat: '22.5', lon: '114' } })
  await expect.element(page.getByText('图书馆附近')).toBeVisible()
  await row('去导航').click()
  await row('高德地图').click()
  await expect
    .poll(() => directions)
    .toHaveBeenCalledWith(expect.objectContaining({ kind: 'amap' }), near(library), '图书馆附近')
})
