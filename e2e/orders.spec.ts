import { expect, test, type App } from './app'

const list = '/v1/totalOrder/list'
const info = '/v2/activity/order/info'
/** An unpaid sample order for an activity. */
const unpaid = '202612010100000001'
/** A paid one. */
const paid = '202612010100000002'

test.beforeEach(({ app }) => app.signIn())

const card = (app: App, orderNo: string) => app.top.getByRole('article').filter({ hasText: orderNo })
/** Without further pages: on a busy machine, the second one can load early. */
const loads = async (app: App) => (await app.requests(list)).filter(({ body }) => body.currentPage === 1)
const detail = (orderNo: string) => `/orderDetailOfActivity?orderNo=${orderNo}`

test('loads the orders of a tab each time it is opened', async ({ app }) => {
  await app.open('/myOrder?typeIndex=1&communityId=5')
  await expect(card(app, unpaid).getByText('待支付')).toBeVisible()
  await app.top.getByRole('tab', { name: '待使用' }).click()
  await expect(card(app, paid).getByText('待使用')).toBeVisible()
  await expect(card(app, unpaid)).toHaveCount(0)
  await app.top.getByRole('tab', { name: '待支付' }).click()
  await expect(card(app, unpaid)).toBeVisible()
  const orderTypes = [1, 9, 17, 30, 71, 3, 72]
  expect((await app.requests(list)).map(({ body }) => body)).toEqual(
    ['1', '2', '1'].map((summaryState) => ({
      currentPage: 1,
      numPerPage: 10,
      query: { orderTypes, summaryState, communityId: '5', businessType: null },
    })),
  )
})

test('cancels an order once, despite several quick taps', async ({ app, page }) => {
  await app.answer({ path: '/v2/activity/order/cancel', delay: 3000 })
  await app.open('/myOrder')
  const cancel = card(app, unpaid).getByRole('button', { name: '取消订单' })
  await app.still(cancel)
  await cancel.dblclick()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  expect(await app.requests('/v2/activity/order/cancel')).toHaveLength(0)

  await app.tap(cancel)
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).dblclick()
  await cancel.click({ force: true })
  await expect(card(app, unpaid).getByText('待支付')).toBeVisible()
  await expect(card(app, unpaid).getByText('已取消')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  expect((await app.requests('/v2/activity/order/cancel')).map(({ body }) => body)).toEqual([
    { orderNo: unpaid },
  ])
  expect(await loads(app)).toHaveLength(1)
})

test('updates an order on its page and in the list', async ({ app, page }) => {
  await app.open('/myOrder')
  await app.tap(card(app, unpaid))
  await expect(app.top.getByText(/^00:14:\d\d$/)).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(card(app, unpaid)).toBeVisible()
  expect(await loads(app)).toHaveLength(1)

  await card(app, unpaid).click()
  await app.top.getByRole('button', { name: '取消订单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('heading', { name: '已取消' })).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(card(app, unpaid).getByText('已取消')).toBeVisible()
  expect(await loads(app)).toHaveLength(1)

  await card(app, unpaid).click()
  await app.top.getByRole('button', { name: '删除订单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(card(app, unpaid)).toHaveCount(0)
  await expect(card(app, '202612017100000001')).toBeVisible()
  expect(await loads(app)).toHaveLength(1)
})

test('updates the list after a response that arrives when the order’s page is closed', async ({
  app,
  page,
}) => {
  await app.answer({ path: '/v2/activity/order/cancel', delay: 3000 })
  await app.open('/myOrder')
  await app.tap(card(app, unpaid))
  await app.top.getByRole('button', { name: '取消订单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => app.requests('/v2/activity/order/cancel')).toHaveLength(1)
  await page.goBack()
  await expect(card(app, unpaid).getByText('待支付')).toBeVisible()
  await expect(card(app, unpaid).getByText('已取消')).toBeVisible()
})

test('shows a payment on the order’s page and in the list', async ({ app }) => {
  await app.open('/myOrder')
  await app.tap(card(app, unpaid))
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await app.top.getByRole('radio', { name: '微信支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByRole('heading', { name: '待使用' })).toBeVisible()
  await expect(app.top.getByText('请对商家扫码核销')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(card(app, unpaid).getByText('待使用')).toBeVisible()
})

test('shows the code of a paid order until a refund is requested', async ({ app, page }) => {
  await app.open(detail(paid))
  await expect(app.top.getByText('请对商家扫码核销')).toBeVisible()
  await expect(app.top.getByText('￥76.0')).toHaveCount(2)
  await expect(app.top.getByText('-￥10.0')).toBeVisible()
  await expect(app.top.getByText('￥66.0')).toBeVisible()
  await app.top.getByRole('button', { name: '申请退款' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('heading', { name: '退款中' })).toBeVisible()
  await expect(app.top.getByText('请对商家扫码核销')).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '申请退款' })).toHaveCount(0)
})

test('removes the payment button when an order expires', async ({ app }) => {
  await app.answer({ path: '/v2/pay/payState', body: { code: 200, data: { remainingTime: 5 } } })
  await app.open(detail(unpaid))
  await expect(app.top.getByRole('button', { name: '立即支付' })).toBeVisible()
  const closed = { id: '11', orderNo: unpaid, orderStatus: 8 }
  await app.answer({ path: info, delay: 1000, body: { code: 200, data: closed } })
  await expect(app.top.getByText('超时未支付')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '立即支付' })).toHaveCount(0)
  expect(await app.requests(info)).toHaveLength(2)
})

test('shows a refused cancellation and leaves the order unchanged', async ({ app, page }) => {
  await app.answer({ path: '/v2/activity/order/cancel', body: { code: 500, message: '服务器忙' } })
  await app.open('/myOrder?typeIndex=1')
  await app.tap(card(app, unpaid).getByRole('button', { name: '取消订单' }))
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('服务器忙')).toBeVisible()
  await expect(card(app, unpaid).getByText('待支付')).toBeVisible()
})
