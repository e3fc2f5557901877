/*
 * Tests the frame around the pages: tabs, back key, links from outside, page code that is loaded
 * on demand, and starts under bad conditions. Events of the phone are sent as lines of script that
 * run in the page against the phone object, while network trouble is made with Playwright routes.
 * An element with the class page stands for one open page, so its count tells whether something
 * was opened or closed.
 */
import { expect, test } from './app'

test('requires a sign-in for the messages, but not for the other tabs', async ({ app, page }) => {
  await app.open()
  await page.getByRole('button', { name: '消息' }).click()
  await expect(app.top.getByPlaceholder('请输入手机号')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '首页' })).toHaveAttribute('aria-current', 'page')
  await page.getByRole('button', { name: '社区生活' }).click()
  await expect(page.getByRole('button', { name: '社区生活' })).toHaveAttribute('aria-current', 'page')
})

test('loads all tabs in advance, so that they open without a network', async ({ app, page }) => {
  await app.open()
  // Runs in the browser, where it sees no variables of the test, so the name comes in as an
  // argument. MineTabPage, for example, matches a file whose address contains /MineTabPage-.
  const isThere = (name: string) =>
    performance.getEntriesByType('resource').some((file) => file.name.includes(`/${name}-`))
  for (const name of ['CommunityLifePage', 'MessagesTabPage', 'MineTabPage'])
    await expect.poll(() => page.evaluate(isThere, name)).toBe(true)
  // From here on, a tab whose code wasn't loaded yet would fail to open.
  await page.route('**/assets/**', (route) => route.abort())
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(page.getByText('点击登录')).toBeVisible()
})

test('closes the create panel by the back key, and the app by two presses', async ({ app, page }) => {
  await app.open()
  await page.getByRole('button', { name: '发布' }).dblclick()
  await expect(page.getByText('发起活动')).toHaveCount(1)
  await page.goBack()
  await expect(page.getByText('发起活动')).toHaveCount(0)

  const press = "phone.shell.emit('backKey')"
  await app.phone(press)
  await expect(page.getByText('再次点击退出应用')).toBeVisible()
  // Lets the first press expire. Otherwise the next one could count as its second, and the pair
  // below wouldn't be tested.
  await page.waitForTimeout(2100)
  // One script sends both presses, so the 100 ms between them don't depend on how long a call from
  // the test takes.
  await app.phone(`${press}; setTimeout(() => ${press}, 100)`)
  await expect(page).toHaveURL('about:blank')
})

test('ignores links to unknown pages', async ({ app, page }) => {
  await app.open('/htmlContent')
  await app.phone("phone.links.emit('link', 'vorneluser://page/nowhere')")
  await app.phone("phone.links.emit('link', 'javascript:alert(1)')")
  await expect(page.locator('.page')).toHaveCount(2)
  await expect(app.top.getByText('没有找到这篇内容')).toBeVisible()
})

test('can leave and reload a page whose code doesn’t load', async ({ app, page }) => {
  let goOn = () => {}
  await page.route('**/HtmlContentPage-*.js', async (route) => {
    // Holds the request until the test calls goOn, and lets it fail then.
    await new Promise<void>((resolve) => (goOn = resolve))
    await route.abort()
  })
  await app.open('/htmlContent?id=1')
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.page')).toHaveCount(1)

  // Opens the page again while its code is still held back, so the failure meets a page that is
  // visible.
  await app.phone("phone.links.emit('link', 'vorneluser://page/htmlContent?id=1')")
  goOn()
  await expect(app.top.getByRole('button', { name: '返回' })).toBeVisible()
  // With the route in place, a request of the reload would wait for a new promise that nobody
  // resolves.
  await page.unroute('**/HtmlContentPage-*.js')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByText('尊敬的各位业主')).toBeVisible()
})

test('blocks foreign and inline scripts', async ({ page }) => {
  const script = "document.title = 'broken in'"
  // The foreign script gets a proper answer, so a missing server can't be what keeps it from
  // running.
  await page.route('https://example.com/**', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: script }),
  )
  await page.goto('/')
  await page.evaluate((script) => {
    document.head.append(Object.assign(document.createElement('script'), { src: 'https://example.com/a.js' }))
    document.head.append(Object.assign(document.createElement('script'), { text: script }))
    document.body.insertAdjacentHTML('beforeend', `<img src="data:," onerror="${script}">`)
  }, script)
  // The title is right from the beginning, so the scripts need time to change it before it is
  // checked.
  await page.waitForTimeout(500)
  await expect(page).toHaveTitle('846澄川里')
})

test('opens although services fail or hang', async ({ app, page }) => {
  // Makes an entry for phoneAtStart: fails('links', 'startLink') gives the key links and a line
  // that lets the next startLink fail with 'links is out of order'.
  const fails = (service: string, operation: string) => ({
    [service]: `${service}.next('${operation}', new Error('${service} is out of order'))`,
  })
  await app.phoneAtStart({
    ...fails('weChat', 'registerApp'),
    ...fails('links', 'startLink'),
    ...fails('signIn', 'registerQq'),
    ...fails('permissions', 'request'),
    ...fails('push', 'initAnalytics'),
    chat: "chat.next('setUp', new Promise(() => {}))",
  })
  await app.signIn()
  await app.open()
  await expect(page.getByRole('button', { name: '首页' })).toBeVisible()
  await expect.poll(() => app.requests('/v2/user/simpleUserInfo')).toHaveLength(1)
  await app.phone("phone.links.emit('link', 'vorneluser://page/feedback')")
  await expect(app.top.getByRole('heading', { name: '总经理信箱' })).toBeVisible()
  // Sorted, because the order of the failures doesn't matter. The chat is absent from the list,
  // since it hangs and raises no error.
  await expect
    .poll(() => app.phone('phone.crash.reports.map(String).sort()'))
    .toEqual(
      ['links', 'permissions', 'push', 'signIn', 'weChat'].map(
        (service) => `Error: ${service} is out of order`,
      ),
    )
})

test('offers a reload if the environment doesn’t exist', async ({ page }) => {
  // Preferences are stored as JSON, hence the quotes inside the string.
  await page.addInitScript(() => localStorage.setItem('preferences/envFilename', '".env.nowhere"'))
  await page.goto('/')
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
})
