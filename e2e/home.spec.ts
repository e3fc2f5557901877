import { expect, test, type App } from './app'

const recommended = '/v2/feed/status/recommend'
const tab = (app: App, name: string) => app.page.getByRole('tab', { name })
const posts = (app: App) => app.page.locator('[role=tabpanel]:not([inert]) article')

test('keeps the scroll position after a post was opened and after a change of tabs', async ({
  app,
  page,
}) => {
  await app.open()
  await expect(posts(app).first()).toBeVisible()
  await page.mouse.move(180, 500)
  await expect(async () => {
    await page.mouse.wheel(0, 1000)
    expect((await app.requests(recommended)).length).toBeGreaterThan(2)
  }).toPass()
  const scrolled = () =>
    posts(app)
      .first()
      .evaluate((post) => post.closest('.overflow-y-auto')!.scrollTop)
  let before = 0
  await expect.poll(async () => before === (before = await scrolled())).toBe(true)
  expect(before).toBeGreaterThan(1000)

  await page.mouse.click(90, 400)
  await expect(page.locator('.page')).toHaveCount(2)
  await page.goBack()
  await expect(page.locator('.page')).toHaveCount(1)
  expect(await scrolled()).toBe(before)

  await app.tap(tab(app, '视频'))
  await expect(posts(app).first()).toBeVisible()
  await app.tap(tab(app, '推荐'))
  expect(await scrolled()).toBe(before)
})

test('hides inactive tabs, which take no taps', async ({ app, page }) => {
  await app.signIn()
  await app.open()
  const names = ['社区生活', '消息', '我的', '首页']
  for (const name of [...names, ...names.toReversed(), '首页'])
    await page.locator('nav').getByRole('button', { name, exact: true }).click()
  const post = posts(app).first()
  await app.still(post)
  const { height } = (await post.boundingBox())!
  // Fails if anything covers the post.
  for (let y = 10; y < height; y += 30)
    await post.click({ trial: true, position: { x: 60, y }, timeout: 30_000 })
  await post.click()
  await expect(page.locator('.page')).toHaveCount(2)
  await expect(app.top.getByText('条评论')).toBeVisible()
})

test('shows a like in all lists at once, and undoes it when it fails', async ({ app, page }) => {
  await app.signIn()
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 22.54, longitude: 114.05 })
  await app.open()
  const hearts = page.locator('article', { hasText: '河边的樱花' }).getByRole('button', { name: '人喜欢' })
  await expect(hearts).toHaveAttribute('aria-pressed', 'false')
  await app.tap(tab(app, '深圳'))
  await expect(hearts).toHaveCount(2)
  await app.tap(hearts.last())
  for (const heart of await hearts.all()) await expect(heart).toHaveAttribute('aria-pressed', 'true')

  await app.answer({ path: '/v1/feed/status/like', body: { code: 500, message: '操作太频繁' } })
  await app.tap(hearts.last())
  await expect(page.getByText('操作太频繁')).toBeVisible()
  for (const heart of await hearts.all()) await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('asks guests to sign in for the followed posts', async ({ app, page }) => {
  await app.open()
  await app.tap(tab(app, '关注'))
  await expect(page.getByText('登录去查看你关注的精彩内容')).toBeVisible()
  expect(await app.requests('/v2/feed/status/follow')).toEqual([])
  await page.getByRole('button', { name: '登录' }).click()
  await app.top.getByPlaceholder('请输入手机号').fill('13800000000')
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(posts(app).first()).toBeVisible()
})

test('opens without a network, and loads once it is back', async ({ app, page }) => {
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false, writable: true }))
  // The message is visible for two seconds after the first frame.
  const said = expect(page.getByText('网络异常，请检查你的网络！')).toBeVisible()
  await app.open()
  await said
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await page.evaluate(() => {
    Object.assign(navigator, { onLine: true })
    dispatchEvent(new Event('online'))
  })
  await expect(posts(app).first()).toBeVisible()
})

test('shows the last known posts until new ones arrive', async ({ app, page }) => {
  await app.open()
  await expect(posts(app).first()).toBeVisible()
  const late = [{ id: 'new', title: '刚刚发布的' }]
  await app.answer({ path: recommended, delay: 3000, body: { code: 200, data: { list: late } } })
  await page.reload()
  await expect(app.top.getByText('河边的樱花开了')).toBeVisible()
  await expect(app.top.getByText('刚刚发布的')).toBeVisible()
  await app.answer({ path: '*', drop: true, times: 100 })
  await page.reload()
  await expect(app.top.getByText('刚刚发布的')).toBeVisible()
})

test('offers the location settings in the nearby list', async ({ app, page }) => {
  await app.open()
  await app.tap(tab(app, '附近'))
  await expect(posts(app).first()).toBeVisible()
  await expect(page.getByText('开启定位，获取更精准的附近内容～')).toBeVisible()
  const opened = page.waitForEvent('console', (line) => line.text().includes('location settings'))
  await page.getByRole('button', { name: '确定' }).click()
  await opened
})

test('passes a swipe beyond the first inner tab to the outer tabs', async ({ app, page }) => {
  await app.open()
  await expect(posts(app).first()).toBeVisible()
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: 60, y: 400 })
  for (let x = 80; x <= 320; x += 20) await touch('touchMove', { x, y: 400 })
  await touch('touchEnd')
  await expect(tab(app, '关注')).toHaveAttribute('aria-selected', 'true')
})
