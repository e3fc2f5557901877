import { expect, test } from './app'

const orderNo = '202612010100000001'
const cashier = `/paymentPage?orderNo=${orderNo}`
const payment = '/v2/pay/payment'

test.beforeEach(({ app }) => app.signIn())

test('pays an order by card once, despite a slow response and several taps', async ({ app, page }) => {
  await app.open(cashier)
  await expect(app.top.getByText('￥66.0')).toBeVisible()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await expect(app.top.getByText('￥62.7')).toBeVisible()
  await expect(app.top.getByRole('radio', { name: '澄川里邻里会员卡' })).toBeChecked()

  await app.answer({ path: payment, delay: 3000 })
  await app.hammer(app.top.getByRole('button', { name: '立即支付' }))
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(app.top.getByText('收银台')).toHaveCount(0)
  expect(await app.requests(payment)).toHaveLength(1)

  // The cashier of a paid order closes by itself.
  await app.open(cashier)
  await expect(app.top.getByText('收银台')).toHaveCount(0)
})

for (const method of ['微信支付', '支付宝']) {
  test(`pays by ${method} in its app`, async ({ app }) => {
    await app.open(cashier)
    await app.top.getByRole('radio', { name: method }).click()
    await app.top.getByRole('button', { name: '立即支付' }).click()
    await expect(app.top.getByText('收银台')).toHaveCount(0)
    await app.open(cashier)
    await expect(app.top.getByText('收银台')).toHaveCount(0)
    expect(await app.requests(payment)).toHaveLength(1)
  })
}

test('stays open after the time to pay, and shows the refusal of the server', async ({ app, page }) => {
  const data = { orderNo, payAmount: 66, totalAmount: 66, payStatus: 0, remainingTime: 1 }
  await app.answer({ path: '/v2/pay/payState', body: { code: 200, data } })
  await app.answer({ path: payment, body: { code: 500, message: '订单已关闭' } })
  await app.open(cashier)
  await expect(app.top.getByText('00:00:00')).toBeVisible()
  await page.waitForTimeout(1500)
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(page.getByText('订单已关闭')).toBeVisible()

  await app.top.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(app.top.getByText('收银台')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByText('收银台')).toHaveCount(0)
})

for (const path of ['/v2/pay/payState', '/v2/pay/getPayMethod']) {
  test(`takes no payment and offers a reload if ${path} fails`, async ({ app }) => {
    await app.answer({ path, status: 500 })
    await app.open(cashier)
    const reload = app.top.getByRole('button', { name: '重新加载' })
    await expect(reload).toBeVisible()
    await expect(app.top.getByRole('button', { name: '立即支付' })).toHaveCount(0)
    await reload.click()
    await expect(app.top.getByRole('button', { name: '立即支付' })).toBeVisible()
  })
}
