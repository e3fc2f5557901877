import type { Page } from '@playwright/test'
import { playAndroid } from './androidPhone'
import { expect, test, type App } from './app'

test.use({ isFirstRun: true })

async function signInByCode({ top }: App) {
  await top.getByPlaceholder('请输入手机号').fill('13800000000')
  await top.getByPlaceholder('请输入验证码').fill('123456')
  await top.getByRole('button', { name: '登录/注册' }).click()
}

test('starts, updates, signs in and loads lists on a phone', async ({ app, page }) => {
  const phone = await playAndroid(page)
  await page.goto('/')
  await page.getByRole('button', { name: '同意', exact: true }).click()
  expect(await phone.callsOf('Display.setMode')).toEqual([{ id: 2 }])

  await page.getByRole('button', { name: '立即升级' }).click()
  await expect
    .poll(() => phone.callsOf('AppPackage.install'))
    .toEqual([{ path: '/packages/vorneluser1.0.0.apk' }])
  await page.getByRole('button', { name: '取消' }).click()

  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/myCouponList' })
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: 'QQ' }).click()
  await expect(page.getByText('当前版本暂不支持用 QQ 登录')).toBeVisible()
  await signInByCode(app)
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  const unencrypted = JSON.stringify(await phone.callsOf('Preferences.set'))
  expect(unencrypted).not.toMatch(/(token|refresh|sig)-138/)

  await page.reload()
  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/myCouponList' })
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
})

test('shows a web page above the app, and lets it open other apps only after a tap', async ({
  app,
  page,
}) => {
  const phone = await playAndroid(page)
  const emit = (kind: string, data: object) => phone.emit('WebPages.event', { id: 1, kind, ...data })
  const leadTo = (address: string, byTap: boolean) => emit('navigation', { address, byTap })
  await page.goto('/')
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await page.getByRole('button', { name: '取消' }).click()
  const url = 'https://example.com/a'
  await phone.emit('App.appUrlOpen', {
    url: `vorneluser://page/customWebView?url=${encodeURIComponent(url)}`,
  })
  await expect.poll(() => phone.callsOf('WebPages.load')).toEqual([{ id: 1, address: url }])
  await emit('finished', { title: '"A page"' })
  await expect(app.top.getByText('A page')).toBeVisible()
  const [place] = (await phone.callsOf('WebPages.place')).slice(-1)
  expect(place).toMatchObject({ left: 0, width: 375 })
  expect(place.top).toBeGreaterThan(30)

  await leadTo('https://example.com/b', false)
  await leadTo('tel:10000', false)
  await leadTo('tel:10086', true)
  await expect.poll(() => phone.callsOf('AppLauncher.openUrl')).toEqual([{ url: 'tel:10086' }])
  expect(await phone.callsOf('WebPages.load')).toHaveLength(2)

  await leadTo('vorneluser://miniprogram/pages/index', true)
  await expect
    .poll(() => phone.callsOf('WebPages.showToast'))
    .toEqual([{ text: '当前版本暂不支持微信小程序' }])
  await phone.emit('App.backButton')
  await expect.poll(() => phone.callsOf('WebPages.remove')).toEqual([{ id: 1 }])

  const file = 'https://example.com/a.pdf'
  await phone.emit('App.appUrlOpen', {
    url: `vorneluser://page/customWebView?url=${encodeURIComponent(file)}`,
  })
  await expect.poll(() => phone.callsOf('WebPages.load')).toContainEqual({ id: 2, address: file })
  await phone.emit('WebPages.event', { id: 2, kind: 'file' })
  await expect.poll(() => phone.callsOf('WebPages.remove')).toContainEqual({ id: 2 })
})

test('requests missing pictures again on a new kind of connection only', async ({ page }) => {
  const phone = await playAndroid(page)
  let asked = 0
  await page.context().route('**/api/picture/**', (route) => {
    // The service worker that caches pictures sends requests of its own.
    if (!route.request().serviceWorker()) asked++
    return route.abort()
  })
  await page.goto('/')
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await expect.poll(() => asked).toBeGreaterThan(0)
  const connect = (connectionType: string) =>
    phone.emit('Network.networkStatusChange', { connected: true, connectionType })
  await connect('wifi')
  let before = 0
  await expect.poll(() => before === (before = asked), { intervals: [1000] }).toBe(true)
  await connect('wifi')
  await page.waitForTimeout(1000)
  expect(asked).toBe(before)
  await connect('cellular')
  await expect.poll(() => asked).toBeGreaterThan(before)
})

/** On a phone, the app has an https address. */
async function openSecurely(page: Page, address: string) {
  const phone = 'https://localhost'
  await page.route(`${phone}/**`, async (route) => {
    const url = route.request().url().replace(phone, address)
    const answer = await route.fetch({ url })
    // The test may be over by then.
    await route.fulfill({ response: answer }).catch(() => {})
  })
  await page.goto(phone)
  await page.locator('.page').first().waitFor()
}

test('loads "http:" addresses over https', async ({ page, address }) => {
  await page.route('https://avatars.invalid/**', (route) =>
    route.fulfill({ headers: { 'Access-Control-Allow-Origin': '*' }, body: 'an avatar' }),
  )
  await openSecurely(page, address)
  const avatar = page.evaluate(async () => (await fetch('http://avatars.invalid/1.png')).text())
  expect(await avatar).toBe('an avatar')
  // Requests of the app may still be running when the page closes.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

test('opens a web page without https in the phone’s browser', async ({ page, address }) => {
  const phone = await playAndroid(page)
  await openSecurely(page, address)
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await page.getByRole('button', { name: '取消' }).click()
  const url = 'http://example.com/a'
  await phone.emit('App.appUrlOpen', {
    url: `vorneluser://page/customWebView?url=${encodeURIComponent(url)}`,
  })
  const secure = { id: 1, address: 'https://example.com/a' }
  await expect.poll(() => phone.callsOf('WebPages.load')).toEqual([secure])
  await phone.emit('WebPages.event', { id: 1, kind: 'error', error: 'net::ERR_CONNECTION_REFUSED' })
  await expect.poll(() => phone.callsOf('AppLauncher.openUrl')).toEqual([{ url }])
  await expect.poll(() => phone.callsOf('WebPages.remove')).toEqual([{ id: 1 }])
})

test('shows the first page before the tokens are decrypted, but sends no request without them', async ({
  app,
  page,
}) => {
  await app.signIn()
  const phone = await playAndroid(page)
  await page.goto('/')
  const lastKnown = () => page.evaluate(() => localStorage.getItem('preferences/firstPosts'))
  await expect.poll(lastKnown).not.toBeNull()
  const before = (await app.requests('')).length

  await phone.answer(
    'SecureStorage.internalGetItem',
    `async ({ prefixedKey }) => {
      while (!document.body.innerText.includes('河边的樱花开了')) await new Promise(requestAnimationFrame)
      return { data: localStorage.getItem(prefixedKey.replace('capacitor-storage_', 'preferences/')) }
    }`,
  )
  await page.reload()
  const requests = async () =>
    (await app.requests('')).slice(before).filter(({ path }) => /^\/v\d/.test(path))
  await expect
    .poll(async () => (await requests()).map(({ path }) => path))
    .toContain('/v2/user/simpleUserInfo')
  expect((await requests()).filter(({ headers }) => !headers.utoken)).toEqual([])
})

test('lets the user sign in again when the secure storage is broken', async ({ app, page }) => {
  await app.signIn()
  const phone = await playAndroid(page)
  await phone.answer('SecureStorage.getPrefixedKeys', "() => { throw new Error('out of order') }")
  await page.goto('/')
  await page.getByRole('button', { name: '取消' }).click()
  await page.getByRole('button', { name: '消息' }).click()
  await app.top.getByRole('checkbox').click()
  await signInByCode(app)
  await page.getByRole('button', { name: '消息' }).click()
  await expect(app.top.getByText('花盆都准备好了')).toBeVisible()
})

test('asks for the location before Android 13, which has no notification permission', async ({
  app,
  page,
}) => {
  await app.signIn()
  const phone = await playAndroid(page)
  await phone.answer('Device.getInfo', '() => ({ androidSDKVersion: 31 })')
  await phone.answer('Permissions.requestPermissions', '() => new Promise(() => {})')
  await page.goto('/')
  await expect
    .poll(async () => (await phone.callsOf('Permissions.checkPermissions')).length)
    .toBeGreaterThan(2)
})

test('doesn’t treat a closed system dialog as a return to the app', async ({ page }) => {
  const phone = await playAndroid(page)
  let changes: string[] = []
  page.on('console', (line) => /^--(paused|resumed)$/.test(line.text()) && changes.push(line.text()))
  await page.goto('/')
  await page.getByRole('button', { name: '同意', exact: true }).click()
  // The app listens only after its start.
  await expect(async () => {
    changes = []
    for (const isActive of [true, false, true, true]) await phone.emit('App.appStateChange', { isActive })
    await page.waitForTimeout(500)
    expect(changes).toEqual(['--paused', '--resumed'])
  }).toPass()
})

test('cancels the requests of a closed page', async ({ app, page }) => {
  await app.signIn()
  const phone = await playAndroid(page)
  const path = '/v2/coupon/order/page'
  await app.answer({ path, delay: 5000 })
  await page.goto('/')
  await page.getByRole('button', { name: '取消' }).click()
  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/myCouponList' })
  const asked = async () =>
    (await phone.callsOf('Http.request')).find(({ address }) => String(address).endsWith(path))
  await expect.poll(asked).toBeTruthy()
  await phone.emit('App.backButton')
  const { id } = (await asked())!
  await expect.poll(() => phone.callsOf('Http.cancel')).toContainEqual({ id })
})

test('keeps the cursor in a text while a floating keyboard is open', async ({ app, page }) => {
  await app.signIn()
  const phone = await playAndroid(page)
  await page.goto('/')
  await page.getByRole('button', { name: '取消' }).click()
  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/postsPublish' })
  const title = app.top.getByPlaceholder('添加标题')
  await title.focus()
  await phone.emit('Keyboard.keyboardWillShow', { keyboardHeight: 0 })
  await expect(title).toBeFocused()
  await phone.emit('Keyboard.keyboardWillHide')
  await expect(title).not.toBeFocused()
})

test('shows light system bars on black pages, and dark buttons on a sheet above them', async ({
  app,
  page,
}) => {
  await app.signIn()
  const phone = await playAndroid(page)
  const light = { darkIcons: false, darkButtons: false }
  const dark = { darkIcons: true, darkButtons: true }
  const expectBars = (style: object) =>
    expect.poll(async () => (await phone.callsOf('Display.setBarStyle')).at(-1)).toEqual(style)
  await page.goto('/')
  await page.getByRole('button', { name: '取消' }).click()

  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/mediaListPage?id=10091' })
  await expectBars(light)
  await app.top
    .getByRole('button', { name: /条评论$/ })
    .first()
    .click()
  await expectBars({ ...light, darkButtons: true })
  await phone.emit('App.backButton')
  await expectBars(light)
  await phone.emit('App.backButton')
  await expectBars(dark)

  // The picture viewer is no page of its own.
  await phone.emit('App.appUrlOpen', { url: 'vorneluser://page/commentPublish?id=11' })
  await app.addPictures(1)
  await app.top.getByRole('button', { name: '照片1' }).click()
  await expectBars(light)
  await phone.emit('App.backButton')
  await expectBars(dark)
})

test.describe('with an old web view', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 10; ELS-AN00) AppleWebKit/537.36 Chrome/99.0.4844.88' })

  test('explains how to update the web view, and hides the splash screen', async ({ page }) => {
    const phone = await playAndroid(page)
    await page.goto('/')
    await expect(page.getByText('Android System WebView')).toBeVisible()
    expect(await phone.callsOf('SplashScreen.hide')).toHaveLength(1)
  })
})
