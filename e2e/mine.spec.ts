import { expect, test, type App } from './app'

const openMine = async (app: App) => {
  await app.open('/tab')
  await app.top.getByRole('button', { name: '我的', exact: true }).click()
}
const counter = (app: App, label: string) => app.top.getByRole('button', { name: label })

test('updates the user’s own page after changes on other pages', async ({ app }) => {
  await app.signIn()
  await openMine(app)
  await expect(counter(app, '7 关注')).toBeVisible()
  await expect(app.top.getByText('余额：')).toHaveCount(0)

  await counter(app, '7 关注').click()
  await app.top.getByText('林小满').click()
  // The user returns before the response arrives.
  await app.answer({ path: '/v2/user/follow', delay: 1500 })
  await app.top.getByRole('button', { name: '已关注' }).click()
  await expect(app.top.getByRole('button', { name: '关注', exact: true })).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByText('阿禾')).toBeVisible()
  await expect(app.top.getByText('林小满')).toHaveCount(0)
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(counter(app, '6 关注')).toBeVisible()

  await app.top.getByText('主理人认证').click()
  await app.top.getByLabel('姓名').fill('林小满')
  await app.top.getByPlaceholder('请输入证件号码').fill('440301199001011234')
  await app.top.getByRole('button', { name: '提交' }).click()
  await expect(app.top.getByText('余额：')).toBeVisible()
})

test('reloads a profile that failed to load, and undoes a failed follow', async ({ app, page }) => {
  await app.signIn()
  await app.answer({ path: '/v2/user/profile/n9', body: { code: 200, data: null } })
  await app.open('/postsUser?uid=n9')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await app.answer({ path: '/v2/user/follow', delay: 1500, body: { code: 500, message: '操作太频繁' } })
  await app.top.getByRole('button', { name: '回关' }).click()
  await expect(app.top.getByRole('button', { name: '互相关注' })).toBeVisible()
  await expect(page.getByText('操作太频繁')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '回关' })).toBeVisible()
})

test('shows nothing of the user after the session has ended', async ({ app, page }) => {
  await app.signIn()
  await openMine(app)
  await expect(app.top.getByText('许知夏')).toBeVisible()
  await app.phone("phone.links.emit('link', 'vorneluser://page/postsUser?uid=13800000000')")
  await expect(app.top.getByText('许知夏').first()).toBeVisible()
  await expect(app.top.getByRole('button', { name: '私信' })).toHaveCount(0)
  await page.waitForFunction('phone.chat')
  await app.phone("phone.chat.emit('kickedOffline')")
  await expect(app.top.getByText('点击登录')).toBeVisible()
  await expect(app.top.getByText('***')).toHaveCount(4)
  await page.reload()
  await expect(page.getByText('许知夏')).toHaveCount(0)
})

test('shows guests nothing of a user whose session ended before the start', async ({ app, page }) => {
  await app.signIn('13900000000')
  await openMine(app)
  await expect(app.top.getByText('余额：')).toBeVisible()
  await app.answer({ path: '/v2/user/checkRefreshToken', body: { code: 200, data: false } })
  await app.open('/tab')
  const stored = () =>
    page.evaluate(() =>
      ['userId', 'ownProfile', 'hasWallet'].map((key) => localStorage[`preferences/${key}`]),
    )
  await expect.poll(stored).toEqual(['""', undefined, undefined])
  await app.top.getByRole('button', { name: '我的', exact: true }).click()
  await expect(app.top.getByText('点击登录')).toBeVisible()
  await expect(app.top.getByText('余额：')).toHaveCount(0)
})

test('loads the user’s own page right after the sign-in', async ({ app, page }) => {
  await app.open('/login')
  await app.top.getByPlaceholder('请输入手机号').fill('13900000000')
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(app.top.getByRole('button', { name: '首页', exact: true })).toBeVisible()
  await expect.poll(() => page.evaluate(() => localStorage['preferences/hasWallet'])).toBe('true')
  await expect.poll(async () => (await app.requests('/v2/user/profile')).length).toBe(1)
  await app.answer({ path: '*', delay: 60_000, times: 99 })
  await app.top.getByRole('button', { name: '我的', exact: true }).click()
  await expect(app.top.getByText('余额：')).toBeVisible()
  await expect(app.top.getByRole('button', { name: /^\d+ 关注$/ })).toBeVisible()
})

test('requires verified organisers for a new activity', async ({ app, page }) => {
  const start = async () => {
    await app.top.getByRole('button', { name: '发布', exact: true }).click()
    await page.getByText('发起活动').click()
  }
  await app.signIn()
  await app.open('/tab')
  await start()
  await page.getByRole('button', { name: '去认证' }).click()
  await expect(app.top.getByText('主理人认证')).toBeVisible()

  await app.open('/tab')
  await app.answer({ path: '/v1/allinpay/realNameState', body: { code: 200, data: true } })
  await start()
  await expect.poll(async () => (await app.requests('/v2/activity/draft/page')).length).toBe(1)
})
