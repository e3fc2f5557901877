import { expect, test } from './app'

test('a place on the map has a name, an address and a way there', async ({ app, page }) => {
  await app.open('/map?type=normal&lat=22.5431&lon=114.0579')
  await expect(app.top.getByText(/附近$/)).toBeVisible()
  await expect(app.top.getByText(/路 \d+ 号$/)).toBeVisible()
  await app.top.getByRole('button', { name: '去导航' }).click()
  await page.getByRole('button', { name: '高德地图' }).click()
  await expect(page.getByRole('button', { name: '高德地图' })).toHaveCount(0)
})

test('without the permission to locate, places can still be looked for', async ({ app, page }) => {
  await app.open('/map?type=poi')
  await expect(page.getByText('请前往设置打开定位权限')).toBeVisible()
  await app.top.getByPlaceholder('请输入关键词').fill('书店')
  await app.top.getByRole('list').last().getByRole('button', { name: '书店' }).first().click()
  await expect(app.top.getByText('地图', { exact: true })).toHaveCount(0)
})
