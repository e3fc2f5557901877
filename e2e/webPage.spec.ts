import { createServer, type IncomingHttpHeaders } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, test, type App } from './app'

const addressOf = (app: App, name: string) => new URL(`/api/web/${name}`, app.page.url()).href

async function openWebPage(app: App, address: string, more: Record<string, string> = {}) {
  await app.open(`/customWebView?${new URLSearchParams({ url: address, ...more })}`)
  await app.page.locator('iframe').waitFor()
  await app.settled()
}

test.beforeEach(async ({ app }) => {
  await app.signIn()
  await app.open()
})

test('lets our own web pages call the app, and goes back through their history', async ({ app, page }) => {
  await openWebPage(app, addressOf(app, 'spring'))
  const web = page.frameLocator('iframe')
  await expect(app.top.getByRole('heading', { name: '春季邻里节' })).toBeVisible()
  const token = "WebViewJavascriptBridge.callHandler('getToken')"
  expect(await web.locator('body').evaluate((_, line) => eval(line), token)).toMatch(/^token-13800000000/)

  await web.getByRole('link', { name: '活动安排' }).click()
  await expect(app.top.getByRole('heading', { name: '活动安排' })).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByRole('heading', { name: '春季邻里节' })).toBeVisible()

  await web.getByRole('button', { name: '我的优惠券' }).click()
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.page')).toHaveCount(1)
})

test('deletes the stored data of our own web pages at a logout', async ({ app, page }) => {
  await openWebPage(app, addressOf(app, 'spring'))
  const web = page.frameLocator('iframe').locator('body')
  await expect(web).toContainText('都在家门口')
  const kept = () => page.evaluate(() => [localStorage.getItem('name'), document.cookie])
  await web.evaluate(() => {
    localStorage.setItem('name', '许知夏')
    document.cookie = 'name=xu; path=/'
  })
  expect(await kept()).toEqual(['许知夏', 'name=xu'])
  // The page closes during this call.
  await web.evaluate(() => setTimeout("WebViewJavascriptBridge.callHandler('logout')"))
  await expect(page.locator('.page')).toHaveCount(1)
  await expect.poll(kept).toEqual([null, ''])
  expect(await page.evaluate(() => localStorage.getItem('preferences/device_agree'))).toBe('true')
})

test('leaves a web page as its link says', async ({ app, page }) => {
  await openWebPage(app, addressOf(app, 'spring'), { isCanBack: 'true' })
  await page.frameLocator('iframe').getByRole('link', { name: '活动安排' }).click()
  await expect(app.top.getByRole('heading', { name: '活动安排' })).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.page')).toHaveCount(1)

  await openWebPage(app, addressOf(app, 'spring'), { isCanBack: 'false' })
  await expect(app.top.getByRole('heading', { name: '春季邻里节' })).toBeVisible()
  await expect(app.top.getByRole('button', { name: '返回' })).toHaveCount(0)
})

test('reloads a web page that failed to load', async ({ app, page }) => {
  await openWebPage(app, addressOf(app, 'spring'))
  await expect(app.top.getByRole('heading', { name: '春季邻里节' })).toBeVisible()
  const web = page.frameLocator('iframe')
  await web.getByRole('link', { name: '活动安排' }).click()
  await expect(web.getByText('社区合唱团')).toBeVisible()

  await app.phone("phone.webView.emit('error', 'ERR_TIMED_OUT')")
  await expect(page.locator('iframe')).toBeHidden()
  await expect(app.top.getByRole('heading')).toHaveCount(0)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(web.getByText('社区合唱团')).toBeVisible()

  await app.phone("phone.webView.emit('error', 'ERR_TIMED_OUT')")
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(web.getByText('都在家门口')).toBeVisible()
})

test('gives foreign web pages no access to the app', async ({ app, page }) => {
  const grab = (line: string) => `try { found.push(${line}) } catch {}`
  const html = `<title>Stranger</title><body>Stranger<script>
    const found = []
    ${grab('parent.localStorage.length')}
    ${grab('parent.document.cookie')}
    ${grab('parent.phone')}
    ${grab('window.appBridge.postMessage')}
    ${grab('window.WebViewJavascriptBridge.callHandler')}
    const request = { type: 'request', index: 1, handlerName: 'getToken' }
    parent.postMessage(encodeURIComponent(JSON.stringify(request)), '*')
    addEventListener('message', ({ data }) => found.push(data))
    try { top.location = 'about:blank' } catch {}
  </script>`
  let headers: IncomingHttpHeaders = {}
  const stranger = createServer((request, response) => {
    response.writeHead(200, { 'Content-Type': 'text/html' }).end(html)
    headers = request.headers
  })
  await new Promise<void>((resolve) => stranger.listen(0, resolve))
  await openWebPage(app, `http://localhost:${(stranger.address() as AddressInfo).port}/`)

  const body = page.frameLocator('iframe').locator('body')
  await expect(body).toContainText('Stranger')
  await page.waitForTimeout(500)
  expect(await body.evaluate(() => eval('found'))).toEqual([])
  expect([headers.referer, headers.cookie]).toEqual([undefined, undefined])
  await expect(app.top.getByRole('button', { name: '返回' })).toBeVisible()
  stranger.close()
})
