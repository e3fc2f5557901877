/*
 * Covers the session of a user from the sign-in to its end: by code, WeChat or QQ, with the
 * renewal of a token, a logout, and an end forced by the server or another phone. Tests queue
 * server answers with app.answer. An answer serves one request unless times says more, so its
 * place before or after app.open decides which request gets it. Many journeys end at the coupon
 * list, whose number shows that the session works and that the wanted page wasn't forgotten.
 */
import { expect, test } from './app'

test('signs in on the way to the coupons, stays signed in and deletes all user data at a logout', async ({
  app,
  page,
}) => {
  await app.open()
  // A guest can't see the coupons, so the link has to wait behind the login page.
  await app.phone("phone.links.emit('link', 'vorneluser://page/myCouponList')")

  const submit = app.top.getByRole('button', { name: '登录/注册' })
  await app.top.getByPlaceholder('请输入手机号').fill('138 0000 0000')
  await app.top.getByRole('button', { name: '获取' }).click()
  await expect(page.getByText('发送成功')).toBeVisible()
  // The countdown may have moved on by a second before it is looked at.
  await expect(app.top.getByText(/^(60|59)秒$/)).toBeVisible()
  await expect(submit).toBeDisabled()
  await app.top.getByPlaceholder('请输入验证码').fill('123456')

  await submit.click()
  await expect(page.getByText('请先阅读并同意协议')).toBeVisible()
  await app.top.getByRole('checkbox').click()
  await submit.click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  // The spaces typed into the number are gone. The list must have exactly one entry, so the
  // attempt without the agreement sent nothing.
  expect(await app.requests('/v2/user/mobileCode/login')).toMatchObject([
    { body: { mobile: '13800000000', code: '123456', type: 'login' } },
  ])

  // After this, the session has to come from the storage.
  await page.reload()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await page.getByRole('button', { name: '设置' }).click()
  // Two dialogs would make the locator of the next line ambiguous, and the test would fail.
  await app.top.getByRole('button', { name: '退出' }).dblclick()
  await page.getByRole('alertdialog').getByRole('button', { name: '退出' }).click()
  await expect(page.getByRole('button', { name: '点击登录' })).toBeVisible()
  // Takes the whole storage as one text, so a leftover is found whatever its key is.
  const stored = await page.evaluate(() => JSON.stringify(localStorage))
  expect(stored).not.toMatch(/13800000000|token-|refresh-|sig-/)
  expect(await app.phone('phone.crash.user')).toEqual({ id: '', username: '' })
})

test('shows a wrong code and keeps the phone number', async ({ app, page }) => {
  await app.open('/login')
  const mobile = app.top.getByPlaceholder('请输入手机号')
  await mobile.fill('1380000')
  // Puts the caret behind the 1. Of a3b9c only 3 and 9 are kept, which gives 1 + 39 + 380000. If
  // dropping a letter moved the caret to the end, the digits would land there.
  await mobile.press('Home')
  await mobile.press('ArrowRight')
  await mobile.pressSequentially('a3b9c')
  await expect(mobile).toHaveValue('139380000')
  await mobile.fill('13800000000')
  await app.top.getByPlaceholder('请输入验证码').fill('000000')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  await expect(mobile).toHaveValue('13800000000')
})

test('signs a new WeChat user in only after a phone number was bound', async ({ app, page }) => {
  await app.open('/myCouponList')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '微信登录' }).click()

  await expect(app.top.getByText('绑定手机号')).toBeVisible()
  // Until the binding succeeds, no token may be stored.
  expect(await page.evaluate(() => localStorage.getItem('preferences/token'))).toBeNull()
  await app.top.getByPlaceholder('请输入手机号').fill('13900000000')
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('button', { name: '立即绑定' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()

  // The binding request itself still has to carry the token that came with the WeChat sign-in,
  // although it wasn't in the storage.
  const [{ headers }] = await app.requests('/v2/user/app/bindPhone')
  expect(headers.utoken).toMatch(/^token-wx/)
})

test('doesn’t sign in if the binding returns no session', async ({ app, page }) => {
  // The code reports success, but the data has no token. This has to count as an error and not as
  // a sign-in.
  await app.answer({ path: '/v2/user/app/bindPhone', body: { code: 200, data: { nickName: '邻居' } } })
  await app.open('/login')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: 'QQ 登录' }).click()
  await expect(app.top.getByText('绑定手机号')).toBeVisible()
  await app.top.getByPlaceholder('请输入手机号').fill('13900000000')
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('button', { name: '立即绑定' }).click()
  await expect(page.getByText('数据解析错误！')).toBeVisible()
  await expect(app.top.getByRole('button', { name: 'QQ 登录' })).toBeVisible()
})

test('renews an expired token and repeats the request', async ({ app }) => {
  await app.signIn()
  // The first request uses this answer up, so the repeat gets the coupons.
  await app.answer({ path: '/v2/coupon/order/page', body: { code: 407, message: 'token 已过期' } })
  await app.open('/myCouponList')
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()

  const [first, repeat] = await app.requests('/v2/coupon/order/page')
  expect(repeat.headers.utoken).not.toBe(first.headers.utoken)
  expect(repeat.body).toEqual(first.body)
})

test('opens the login page once if a token can’t be renewed, and then the requested list', async ({
  app,
  page,
}) => {
  await app.signIn()
  await app.open()
  // Queued after the start, so that its requests don't use the answers up. The list reports an
  // expired token and the renewal is refused, which leaves the login page as the way on.
  await app.answer({ path: '/v2/coupon/order/page', body: { code: 407, message: '' } })
  await app.answer({ path: '/v2/user/refreshToken', body: { code: 401, message: '' } })
  await app.phone("phone.links.emit('link', 'vorneluser://page/myCouponList')")

  await app.top.getByPlaceholder('请输入手机号').fill('13800000000')
  // Looks at all pages, not just the top one, so a second login page underneath would be counted
  // too.
  await expect(page.getByPlaceholder('请输入手机号')).toHaveCount(1)
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
})

test('signs out when the account signs in on another phone', async ({ app, page }) => {
  await app.signIn()
  await app.open('/myCouponList')
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  // The chat may appear later than the list, and the next line needs it to send the event.
  await page.waitForFunction('phone.chat')
  await app.phone("phone.chat.emit('kickedOffline')")
  await expect(page.getByText('你的账号已在别处登录，请重新登录')).toBeVisible()
  // No page with data of the old session may remain, not even behind the message.
  await expect(page.getByText('券号')).toHaveCount(0)
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByPlaceholder('请输入手机号')).toBeVisible()
})

// Two ways to lose a session: the profile reports an expired token whose renewal is refused, or a
// 401 comes at once for every path.
for (const [what, answers] of [
  [
    'renews no token',
    [
      { path: '/v2/user/profile', code: 407 },
      { path: '/v2/user/refreshToken', code: 401 },
    ],
  ],
  ['rejects every request', [{ path: '*', code: 401 }]],
] as const) {
  test(`continues as a guest if the user leaves the login page and the server ${what}`, async ({
    app,
    page,
  }) => {
    await app.signIn()
    await app.open()
    // The last request of the start. Later ones would open the login page as well.
    await expect.poll(() => app.requests('/v2/user/updateTokenByUser')).toHaveLength(1)
    // The high number keeps retries from using the answers up and succeeding after all.
    for (const { path, code } of answers) await app.answer({ path, times: 1000, body: { code, message: '' } })
    await page.getByRole('button', { name: '我的', exact: true }).click()
    await expect(app.top.getByPlaceholder('请输入手机号')).toBeVisible()
    await app.settled()
    await app.phone("phone.shell.emit('backKey')")
    await expect(page.getByRole('button', { name: '点击登录' })).toBeVisible()
    // Gives a late rejection the time to open the login page again, which must not happen.
    await page.waitForTimeout(1000)
    await expect(page.locator('.page')).toHaveCount(1)
  })
}

test('opens a link that arrives on the login page after the sign-in', async ({ app, page }) => {
  await app.signIn()
  await app.open()
  await app.answer({ path: '/v2/user/profile', body: { code: 401, message: '' } })
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await app.top.getByPlaceholder('请输入手机号').fill('13800000000')
  // The number was typed before the link arrives and isn't typed again, so the login page has to
  // keep its input while the link waits.
  await app.phone("phone.links.emit('link', 'vorneluser://page/myCouponList')")
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  // The login page has left the stack: below the list lies the tab that asked for the sign-in.
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('button', { name: '设置' })).toBeVisible()
})

test('opens the link of the start after the sign-in if the session has ended', async ({ app }) => {
  await app.signIn()
  // The answer is held back for 1.5 seconds, so the start can go on with the old session first.
  // The link has to survive the change to the login page.
  await app.answer({ path: '/v2/user/checkRefreshToken', body: { code: 200, data: false }, delay: 1500 })
  await app.open('/myCouponList')
  await app.top.getByPlaceholder('请输入手机号').fill('13800000000')
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
})

test('keeps a foreign web page and the update dialog open when the session ends', async ({ app, page }) => {
  await app.signIn()
  // The domain invalid never resolves, so the page exists only through this route.
  await page.route('https://stranger.invalid/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'Stranger' }),
  )
  await app.answer({ path: '/v2/user/checkRefreshToken', body: { code: 200, data: false }, delay: 1500 })
  await app.answer({
    path: '/v1/version/compare',
    body: { code: 200, data: { update: true, version: '9.0.0' } },
  })
  await app.open('/customWebView?url=https://stranger.invalid/')
  const update = page.getByRole('alertdialog', { name: '发现新版本' })
  await expect(update).toBeVisible()
  // Waits until the session has ended, as an open dialog and page would prove nothing before.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('preferences/token'))).toBe('""')
  await update.getByRole('button', { name: '取消' }).click()
  const web = page.frameLocator('iframe')
  await expect(web.getByText('Stranger')).toBeVisible()

  await app.top.getByRole('button', { name: '返回' }).click()
  // The second page comes from the app's own address, and the same frame locator finds it once the
  // foreign one is closed.
  const ownPage = new URL('/api/web/spring', page.url()).href
  await app.phone(`phone.links.emit('link', 'vorneluser://page/customWebView?url=${ownPage}')`)
  await expect(web.getByText('都在家门口')).toBeVisible()
  const logOut = "WebViewJavascriptBridge.callHandler('logout')"
  // The element is passed first and the line second. The handler has to answer with true, and the
  // page must stay open after the logout.
  expect(await web.locator('body').evaluate((_, line) => eval(line), logOut)).toBe(true)
  await expect(web.getByText('都在家门口')).toBeVisible()
})
