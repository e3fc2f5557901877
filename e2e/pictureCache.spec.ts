import { expect, test } from './app'

test('shows cached pictures at the next start, also after the service worker was stopped', async ({
  app,
  page,
}) => {
  const picture = app.top.getByRole('button', { name: '照片1' }).first().locator('img')
  const devTools = await page.context().newCDPSession(page)
  await devTools.send('ServiceWorker.enable')
  const look = async () => {
    await app.open()
    await page.waitForFunction(() => navigator.serviceWorker.controller)
    // No service worker may slow down the next start.
    await expect
      .poll(() => page.evaluate(async () => (await navigator.serviceWorker.getRegistrations()).length))
      .toBe(0)
    // Browsers stop an idle service worker after some seconds.
    await devTools.send('ServiceWorker.stopAllWorkers')
    await app.phone("phone.links.emit('link', 'vorneluser://page/commentList?id=11')")
    await expect.poll(() => picture.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0)
    return picture.evaluate((img: HTMLImageElement) => img.src)
  }
  const address = await look()
  await expect.poll(() => page.evaluate((url) => caches.match(url).then(Boolean), address)).toBe(true)

  const path = new URL(address).pathname.replace('/api', '')
  const asked = (await app.requests(path)).length
  await devTools.send('Network.clearBrowserCache')
  expect(await look()).toBe(address)
  expect(asked).toBeGreaterThan(0)
  expect(await app.requests(path)).toHaveLength(asked)
})
