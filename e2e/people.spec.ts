import { expect, test } from './app'

test('shows two users on two phones how they follow each other', async ({ app, neighbour }) => {
  await app.signIn()
  await app.open('/postsUser?uid=13900000000')
  await expect(app.top.getByText('沈一舟').first()).toBeVisible()
  await app.top.getByRole('button', { name: '互相关注' }).click()

  await neighbour.open('/postsUser?uid=13800000000')
  await expect(neighbour.top.getByText('许知夏').first()).toBeVisible()
  await expect(neighbour.top.getByRole('button', { name: '已关注' })).toBeVisible()
})

test('simulates a second phone in a window of the same browser', async ({ app, page, context }) => {
  await app.signIn()
  await app.open('/setting')
  await expect(app.top.getByRole('button', { name: '退出' })).toBeVisible()

  const second = await context.newPage()
  const agree = second.getByRole('button', { name: '同意', exact: true })
  await second.goto('/?phone=2')
  await agree.click()
  await second.getByRole('button', { name: '我的', exact: true }).click()
  await expect(second.getByRole('button', { name: '点击登录' })).toBeVisible()
  await second.reload()
  await expect(second.getByRole('button', { name: '我的', exact: true })).toBeVisible()
  await expect(agree).toHaveCount(0)
  await page.reload()
  await expect(app.top.getByRole('button', { name: '退出' })).toBeVisible()
})

test('opens pages from the web page with all links', async ({ app, page }) => {
  await app.open()
  await app.phone("phone.links.emit('link', `${location.origin}/api/web/links`)")
  const link = page.frameLocator('iframe').getByRole('link', { name: '我的课程' })
  await link.click()
  await expect(app.top.getByRole('button', { name: '登录/注册' })).toBeVisible()
})
