import { expect, test } from './app'

const update = '/maintenance/v2/asset/inspection/result/update'

test('reports a fault during a patrol after an offline attempt, and completes its repair', async ({
  app,
  page,
}) => {
  await app.signIn()
  await app.phoneAtStart({ permissions: "permissions.camera = 'granted'" })
  await app.open('/maintenanceHome')
  const top = () => app.top
  const task = (name: string) => top().getByRole('button', { name })
  await task('设备房日常巡检').click()
  const point = () => top().getByRole('button', { name: '1 号排污泵' })

  await point().click()
  await expect(page.locator('video')).toBeVisible()
  await app.phone("phone.scanner.emit('detect', 'vorneluser://page/maintenanceAssetList?assetCode=PUMP01')")
  await top().getByRole('button', { name: '巡检', exact: true }).click()

  await top().getByRole('button', { name: '请选择' }).click()
  await page.getByRole('radio', { name: '需整改' }).click()
  await page.getByRole('button', { name: '确定' }).last().click()
  await top().getByRole('checkbox', { name: '运行有异响' }).click()
  await app.addPictures(1)
  await top().getByRole('button', { name: '选择班组' }).click()
  await page.getByRole('radio', { name: '日常巡检班' }).click()
  await page.getByRole('button', { name: '确定' }).last().click()
  await top().getByRole('button', { name: '选择师傅' }).click()
  await page.getByRole('checkbox', { name: '许知夏' }).click()
  await page.getByRole('button', { name: '确定' }).last().click()

  const send = () => top().getByRole('button', { name: '确定' }).click()
  await app.phone("phone.network.connections = ['none']")
  await send()
  await expect(top().getByRole('alert')).toContainText('请留在本页')
  await expect(top().getByRole('button', { name: '照片1' })).toBeVisible()
  expect(await app.requests(update)).toEqual([])
  await app.phone("phone.network.connections = ['wifi']")
  await page.waitForTimeout(600) // Buttons ignore a second tap within half a second.
  await send()
  await expect(top().getByText('资产编码 PUMP01')).toBeVisible()
  expect(await app.requests(update)).toHaveLength(1)
  const back = () => top().getByRole('button', { name: '返回' }).click()
  await back()
  await expect(point()).toContainText('需整改')
  await back()

  await task('整改：1 号排污泵').click()
  await expect(top().getByText('运行有异响')).toBeVisible()
  await app.addPictures(1)
  await top().getByLabel('整改备注').fill('已更换轴承')
  await top().getByRole('button', { name: '整改完成，提交' }).click()
  await expect(task('整改：2 号生活水泵')).toBeVisible()
  await expect(task('整改：1 号排污泵')).toHaveCount(0)
  await task('设备房日常巡检').click()
  await expect(point()).toContainText('已整改')
})
