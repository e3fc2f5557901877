import { expect, test } from './app'

test.use({
  launchOptions: ({ launchOptions }, use) =>
    use({
      ...launchOptions,
      args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
    }),
})

test('takes a picture again, and uploads it with the form', async ({ app, page }) => {
  await app.signIn()
  await app.open('/commentPublish?id=11')
  await app.top.getByRole('button', { name: '添加' }).waitFor()
  await app.phone("phone.permissions.camera = 'denied'")
  await app.top.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '拍摄' }).click()
  await expect(page.getByText('以便用于拍摄您的用户头像')).toBeVisible()
  await app.phone("phone.permissions.camera = 'granted'")
  await page.getByRole('button', { name: '确定' }).click()

  await expect(page.getByText('轻触拍照', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: '拍照' }).click()
  await page.getByRole('button', { name: '重拍' }).click()
  await page.getByRole('button', { name: '拍照' }).click()
  await page.getByRole('button', { name: '发送' }).click()
  await expect(app.top.getByRole('button', { name: '照片1' })).toBeVisible()
  await expect(app.top.getByRole('progressbar')).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '重试' })).toHaveCount(0)

  await app.phone("phone.permissions.camera = 'denied'")
  await app.top.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '拍摄' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('button', { name: '拍照' })).toHaveCount(0)
})
