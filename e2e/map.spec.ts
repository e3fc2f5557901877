import { expect, test } from './app'

test('shows name and address of a place, and opens the navigation', async ({ app, page }) => {
  await app.open('/map?type=normal&lat=22.5431&lon=114.0579')
  await expect(app.top.getByText(/附近$/)).toBeVisible()
  await expect(app.top.getByText(/路 \d+ 号$/)).toBeVisible()
  await app.top.getByRole('button', { name: '去导航' }).click()
  await page.getByRole('button', { name: '高德地图' }).click()
  await expect(page.getByRole('button', { name: '高德地图' })).toHaveCount(0)
})

test('searches places without the location permission', async ({ app, page }) => {
  await app.open('/map?type=poi')
  await expect(page.getByText('请前往设置打开定位权限')).toBeVisible()
  await app.top.getByPlaceholder('请输入关键词').fill('书店')
  await app.top.getByRole('list').last().getByRole('button', { name: '书店' }).first().click()
  await expect(app.top.getByText('地图', { exact: true })).toHaveCount(0)
})

/** The part of Baidu's script that a page with one place uses. */
const baiduScript = `
  const events = {}
  window.BMapGL = {
    Point: class { constructor(lng, lat) { Object.assign(this, { lng, lat }) } },
    Map: class {
      addControl() {}
      addEventListener(event, handler) { events[event] = handler }
      getCenter() { return this.centre }
      centerAndZoom(centre, zoom) { this.centre = centre; document.querySelector('#map').textContent = 'zoom ' + zoom; events.load() }
      addOverlay(marker) { document.querySelector('#map').append(marker.icon.src.slice(0, 14)) }
    },
    Size: class {},
    Icon: class { constructor(src) { this.src = src } },
    Marker: class { constructor(point, { icon }) { this.icon = icon } },
    NavigationControl3D: class {},
    ZoomControl: class {},
    Geocoder: class {
      getLocation(point, tell) {
        localStorage.getItem('cities' + document.cookie)
        tell({ address: point.lat.toFixed(2) + ' 号', surroundingPois: [{ title: '图书馆' }] })
      }
    },
  }
  onLibrary()`

test('shows Baidu’s map if there is a key, isolated from the app', async ({ app, page }) => {
  await page.route('https://api.map.baidu.com/**', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: baiduScript }),
  )
  await app.phoneAtStart({ map: "map.key = 'key'" })
  await app.open('/map?type=normal&lat=22.5431&lon=114.0579')
  await expect(app.top.getByText('图书馆附近')).toBeVisible()
  await expect(app.top.getByText('22.55 号')).toBeVisible()
  await expect(app.top.locator('iframe').contentFrame().getByText('zoom 18data:image/png')).toBeVisible()
  const [, map] = page.frames()
  expect(await map.evaluate('origin')).toBe('null')
})
