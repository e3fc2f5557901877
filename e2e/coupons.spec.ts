import { expect, test } from './app'

const list = '/v2/coupon/order/page'

test.beforeEach(({ app }) => app.signIn())

test('loads all pages of the list, and keeps the scroll position while a coupon is open', async ({ app }) => {
  await app.open('/myCouponList')
  await expect(app.top.getByLabel('23')).toBeVisible()
  const end = app.top.getByText('没有更多数据了～')
  const rows = app.top.locator('.overflow-y-auto')
  // Rows get their final height only once they are rendered.
  const staysAtEnd = (element: Element) => {
    const { scrollTop, clientHeight, scrollHeight } = element
    element.scrollTo(0, scrollHeight)
    return scrollTop + clientHeight >= scrollHeight - 1
  }
  await expect(async () => {
    expect(await rows.evaluate(staysAtEnd)).toBe(true)
    await expect(end).toBeInViewport({ timeout: 300 })
  }).toPass()
  expect((await app.requests(list)).map(({ body }) => body.currentPage)).toEqual([1, 2, 3])

  await app.top.getByText('券号：202612310000000023').click()
  await expect(app.top.getByText('扫码使用')).toBeVisible()
  await expect(app.top.getByText('使用规则')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(end).toBeInViewport()
})

test('disables used and expired coupons', async ({ app }) => {
  await app.open('/myCouponList')
  await expect(app.top.getByRole('button', { name: '已使用' }).first()).toBeDisabled()
  await expect(app.top.getByRole('button', { name: '已失效' }).first()).toBeDisabled()
})

test('refreshes by a pull, and keeps the rows when that fails', async ({ app, page }) => {
  await app.open('/myCouponList')
  const first = app.top.getByText('券号：202612310000000001')
  await expect(first).toBeVisible()
  await app.still(first)
  const place = await first.boundingBox()
  const pull = async () => {
    await page.mouse.move(180, 300)
    await page.mouse.down()
    await page.mouse.move(180, 620, { steps: 8 })
    await page.mouse.up()
  }
  await pull()
  await expect.poll(async () => (await app.requests(list)).length).toBe(2)
  await expect.poll(() => first.boundingBox()).toEqual(place)

  await app.answer({ path: list, drop: true })
  await pull()
  await expect(page.getByText('网络异常，请检查你的网络！')).toBeVisible()
  await expect(first).toBeVisible()
})

for (const [what, answer, message] of [
  ['a broken connection', { drop: true }, '网络异常，请检查你的网络！'],
  ['an HTTP error', { status: 502 }, 'Bad Gateway'],
  ['a response that isn’t JSON', { body: '<html>' }, '数据解析错误！'],
  ['a refusal', { body: { code: 500, message: '服务器忙' } }, '服务器忙'],
  ['a list that can’t be read', { body: { code: 200, data: { list: ['?'] } } }, ''],
] as const) {
  test(`offers a retry after ${what}`, async ({ app, page }) => {
    await app.answer({ path: list, ...answer })
    await app.open('/myCouponList')
    if (message) await expect(page.getByText(message)).toBeVisible()
    await app.top.getByRole('button', { name: '重新加载' }).click()
    await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  })
}

test('requests a failed next page again', async ({ app, page }) => {
  await app.open('/myCouponList')
  await expect(app.top.getByText('券号：202612310000000001')).toBeVisible()
  await app.answer({ path: list, status: 500 })
  await app.settled()
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 3000)
  await app.top.getByRole('button', { name: '加载失败～' }).click()
  await expect
    .poll(async () => (await app.requests(list)).map(({ body }) => body.currentPage).slice(0, 3))
    .toEqual([1, 2, 2])
  await expect(app.top.getByText('加载失败～')).toHaveCount(0)
})

test('shows an empty state without coupons', async ({ app }) => {
  await app.answer({ path: list, body: { code: 200, data: { totalCount: 0, list: [] } } })
  await app.open('/myCouponList')
  await expect(app.top.getByText('暂无优惠券')).toBeVisible()
})

test('shows a coupon whose code can’t be loaded, and loads it again', async ({ app }) => {
  await app.answer({ path: '/v2/qrCode/orderV3', status: 500 })
  await app.open('/myCouponDetail?orderNo=202612310000000002')
  await expect(app.top.getByText('订单信息')).toBeVisible()
  for (const amount of ['￥7.9', '￥15.8'])
    await expect(app.top.getByText(amount, { exact: true })).toBeVisible()
  await app.top.getByRole('button', { name: '重新获取二维码' }).click()
  await expect(app.top.getByAltText('券码')).toBeVisible()
})

test('shows the rules of a coupon without running their scripts', async ({ app, page }) => {
  const content = `<p>请提前预约</p><img src="x:" onerror="document.title='broken'"><script>document.title='broken'</script>
    <a href="javascript:document.title='broken'">坏链接</a> <a href="vorneluser://page/myCouponList">我的券</a>
    <svg><a xlink:href="https://example.com"><text>外链</text></a></svg>`
  const data = { id: '1', orderNo: '1', couponTitle: '券', coupon: { content } }
  await app.answer({ path: '/v2/coupon/order/info', body: { code: 200, data } })
  await app.open('/myCouponDetail?orderNo=1')
  await expect(app.top.getByText('请提前预约')).toBeVisible()
  await app.top.getByText('坏链接').click()
  await app.top.getByText('我的券').click()
  await expect(app.top.getByText('我的优惠券')).toBeVisible()
  await expect(page).toHaveTitle('846澄川里')
})
