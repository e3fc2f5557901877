/*
 * Tests what happens between the start of the app and its first usable page: consent,
 * advertisement, links, push token and updates. Scripts for phoneAtStart prepare the phone before
 * app.open, whereas app.phone acts on the running app, and a reload counts as another start with
 * the same storage. The first group runs with isFirstRun, so its tests have to deal with the
 * consent dialog.
 */
import { expect, test } from './app'

const consent = { name: '温馨提示' }

test.describe('at the first start', () => {
  test.use({ isFirstRun: true })

  test('asks for the privacy consent until it is given, and sends nothing before', async ({ app, page }) => {
    await app.open()
    await expect(page.getByRole('alertdialog', consent)).toBeVisible()
    // That nothing was sent means something only after the app had time to send.
    await page.waitForTimeout(500)
    expect(await app.requests('')).toEqual([])
    await page.getByRole('button', { name: '《隐私政策》' }).last().click()
    await expect(app.top.getByRole('heading', { name: '隐私政策' })).toBeVisible()
    await app.top.getByRole('button', { name: '返回' }).click()
    // The back key must not dismiss the question.
    await app.phone("phone.shell.emit('backKey')")
    await expect(page.getByRole('alertdialog', consent)).toBeVisible()

    // Both links arrive before the consent and are kept for later. One page stays until the tap,
    // and then there are three: the start page and one for each link.
    await app.phone("phone.links.emit('link', 'vorneluser://page/htmlContent?id=1')")
    await app.phone("phone.weChat.emit('response', { kind: 'showMessage', extMsg: 'page/login' })")
    await page.waitForTimeout(500)
    await expect(page.locator('.page')).toHaveCount(1)
    await page.getByRole('button', { name: '同意', exact: true }).click()
    await expect(page.locator('.page')).toHaveCount(3)
    const compare = () => app.requests('/v1/version/compare')
    await expect.poll(compare).toMatchObject([{ headers: { deviceid: 'browser', appversion: '1.0.0' } }])
    await page.reload()
    // The second comparison shows that the reloaded app is past the consent. Before that, a count
    // of zero would also hold for a page that is still empty.
    await expect.poll(async () => (await compare()).length).toBe(2)
    await expect(page.getByRole('alertdialog', consent)).toHaveCount(0)
  })

  test('closes the app after a refused consent, and asks again', async ({ app, page }) => {
    await app.open()
    await page.getByRole('button', { name: '不同意并退出APP' }).click()
    await expect(page).toHaveURL('about:blank')
    // A refusal isn't kept as an answer, so the next start has to ask again.
    await app.open()
    await expect(page.getByRole('alertdialog', consent)).toBeVisible()
  })

  test('shows an advertisement from the second start on, and opens its page', async ({ app, page }) => {
    await app.open()
    await page.getByRole('button', { name: '同意', exact: true }).click()
    const isStored = () => app.phone("localStorage.getItem('preferences/splashAd')")
    // The first start just fetches the advertisement. Its data and its page must have arrived
    // before the reload, or the next start would have nothing to show.
    await expect.poll(isStored).toContain('春季邻里节')
    await expect.poll(() => app.requests('/poster/spring')).toHaveLength(1)

    // Three starts follow for the three ways out of the advertisement: it ends by itself, is
    // skipped, or opens its page.
    await page.reload()
    await expect(page.locator('nav')).toHaveCount(0)
    await expect(page.locator('nav')).toBeVisible()
    await expect(page.getByRole('button', { name: '春季邻里节' })).toHaveCount(0)

    await page.reload()
    const skip = page.getByRole('button', { name: '跳过' })
    // Otherwise the advertisement ends by itself.
    await skip.evaluate((button) => button.getAnimations({ subtree: true }).forEach((ring) => ring.pause()))
    await skip.click()
    await expect(page.locator('nav')).toBeVisible()

    await page.reload()
    await page.getByRole('button', { name: '春季邻里节' }).click()
    await expect(page.frameLocator('iframe').getByText('都在家门口')).toBeVisible()
    await app.top.getByRole('button', { name: '返回' }).click()
    await expect(page.locator('nav')).toBeVisible()
  })

  test('opens without a network, and loads once it is back', async ({ app, page }) => {
    await app.phoneAtStart({ network: "network.connections = ['none']" })
    // The message is visible for two seconds after the first frame.
    const said = expect(page.getByText('网络异常，请检查你的网络！')).toBeVisible()
    // The expectation above is already waiting, since the message could be gone again when this
    // call returns.
    await app.open()
    await said
    await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
    await expect(page.getByRole('alertdialog')).toHaveCount(0)

    // Changes the state and sends the event, so that a query and a listener both learn of the
    // network.
    await app.phone("phone.network.connections = ['wifi']; phone.network.emit('connections', ['wifi'])")
    await page.getByRole('button', { name: '同意', exact: true }).click()
    await expect(app.top.getByText('河边的樱花开了')).toBeVisible()
  })
})

test('opens links from notifications, WeChat and other apps', async ({ app, page }) => {
  await app.phoneAtStart({
    push: `push.emit('notificationOpened', JSON.stringify({
      body: { custom: JSON.stringify({ type: 1, schema: 'vorneluser://page/htmlContent?id=1' }) },
    }))`,
  })
  await app.open()
  await expect(app.top.getByText('尊敬的各位业主')).toBeVisible()

  await app.phone("phone.weChat.emit('response', { kind: 'showMessage', extMsg: 'page/commentList?id=1' })")
  await expect(app.top.getByText('全部评价')).toBeVisible()

  // A link to the app's own host opens a page just like the app's own scheme, while the same kind
  // of link to another host is ignored.
  const host = new URL(page.url()).host
  await app.phone(`phone.links.emit('link', 'https://${host}/h5/page/htmlContent?id=1')`)
  await expect(app.top.getByText('尊敬的各位业主')).toBeVisible()
  await app.phone("phone.links.emit('link', 'https://example.com/page/htmlContent?id=1')")
  await app.phone("phone.links.emit('link', 'vorneluser://miniprogram/pages/index?id=1')")
  await expect.poll(() => app.phone('phone.weChat.launched')).toEqual(['/pages/index?id=1'])
  // These are the start page and those of the notification, the WeChat message and the own link.
  // The foreign link and the mini program add none.
  await expect(page.locator('.page')).toHaveCount(4)
})

test('opens the conversation of a notification once the chat has signed in', async ({ app }) => {
  await app.signIn()
  const custom = JSON.stringify({ type: 2, bizId: 'c2c_n1' })
  // Stringified twice: the inner call makes the payload, and the outer one turns it into a string
  // literal for the script.
  await app.phoneAtStart({
    push: `push.emit('notificationOpened', ${JSON.stringify(JSON.stringify({ body: { custom } }))})`,
  })
  // Holds the sign-in of the chat back, so that the notification is there before its conversation
  // can be opened.
  await app.answer({ path: '/chat/login', delay: 500 })
  await app.open()
  await expect(app.top.getByText('花盆都准备好了')).toBeVisible()
})

test('sends the push token to the server, also after failed attempts', async ({ app, page }) => {
  await app.signIn()
  // The first setup fails, the first token read is empty, and a later one gets phone-7.
  await app.phoneAtStart({
    push: "push.next('initAnalytics', new Error()); push.next('readDeviceToken', ''); push.token = 'phone-7'",
  })
  // Must come before app.open, so that the timers of the app use this clock.
  await page.clock.install()
  await app.open()
  // Moves the clock on by a second at each poll, so the app's pauses between attempts needn't pass
  // in real time. The result must be a single upload, so no empty token may have been sent.
  const uploads = async () => {
    await page.clock.runFor(1000)
    return (await app.requests('/v2/user/updateTokenByUser')).map(({ body }) => body)
  }
  await expect.poll(uploads).toEqual([{ deviceToken: 'phone-7' }])
})

test('offers a new version once, downloads and installs it', async ({ app, page }) => {
  const version = { update: true, version: '2.0.0', upContent: '更快更稳', pkgUrl: '' }
  // Queues the answer for the next comparison, so it has to be called before the reload that is to
  // receive it.
  const offer = (more = {}) =>
    app.answer({ path: '/v1/version/compare', body: { code: 200, data: { ...version, ...more } } })
  const compared = async () => (await app.requests('/v1/version/compare')).length
  // The first start has no offer. It gives the page its address, from which that of the package is
  // built below.
  await app.open()
  await expect.poll(compared).toBe(1)
  const pkgUrl = new URL('/api/package/vorneluser.apk', page.url()).href

  await offer({ pkgUrl })
  await page.reload()
  const dialog = page.getByRole('alertdialog', { name: '发现新版本' })
  // Spoils one download, so the second tap on the same button can succeed.
  await app.answer({ path: '/package/vorneluser.apk', status: 500 })
  await dialog.getByRole('button', { name: '立即升级' }).click()
  await expect(page.getByText('下载失败!')).toBeVisible()
  await dialog.getByRole('button', { name: '立即升级' }).click()
  await dialog.getByRole('button', { name: '立即安装' }).click()
  const installed = () => app.phone('phone.appPackage.installed')
  // There was one tap on 立即安装 but there are two entries, as the installer also starts by itself
  // after the download.
  await expect.poll(installed).toEqual(Array(2).fill('/Download/vorneluser2.0.0.apk'))
  await dialog.getByRole('button', { name: '取消' }).click()
  await expect(dialog).toHaveCount(0)

  await offer({ pkgUrl })
  await page.reload()
  await expect(app.top.getByText('河边的樱花开了')).toBeVisible()
  // Before the third comparison, a missing dialog would prove nothing. Version 2.0.0 was cancelled
  // at the second start, so it must not be offered again.
  await expect.poll(compared).toBe(3)
  await expect(dialog).toHaveCount(0)

  // A mandatory update whose address the app refuses can be cancelled.
  await offer({ pkgUrl: 'http://example.com/a.apk', isMandatory: true })
  await page.reload()
  await dialog.getByRole('button', { name: '取消' }).click()
  await expect(dialog).toHaveCount(0)
})

test('keeps the dialog of a mandatory update open', async ({ app, page }) => {
  await app.signIn()
  const data = { update: true, isMandatory: true, version: '2.0.0', pkgUrl: 'https://example.com/a.apk' }
  await app.answer({ path: '/v1/version/compare', body: { code: 200, data } })
  await app.open()
  const dialog = page.getByRole('alertdialog', { name: '发现新版本' })
  await expect(dialog.getByRole('button', { name: '立即升级' })).toBeVisible()
  await expect(dialog.getByRole('button', { name: '取消' })).toHaveCount(0)

  // Another page, the return to the tabs, the lost session and the back key must all leave the
  // dialog standing.
  await app.phone("phone.links.emit('link', 'vorneluser://page/myOrder')")
  await expect(page.locator('.page')).toHaveCount(2)
  await app.phone("phone.links.emit('link', 'vorneluser://page/tab')")
  await expect(page.locator('.page')).toHaveCount(1)
  await app.phone("phone.chat.emit('kickedOffline')")
  await page.getByRole('button', { name: '确定' }).click()
  await app.phone("phone.shell.emit('backKey')")
  // A trial checks that the button could be clicked, and so isn't covered by anything, without
  // starting the update.
  await dialog.getByRole('button', { name: '立即升级' }).click({ trial: true })
})
