import { expect, test, type App } from './app'

/** What a person can buy, where the purchase is sent, and how the page is made ready for that. */
const purchases: Record<
  string,
  { page: string; path: string; ready?: (app: App) => Promise<void>; pay?: string }
> = {
  'a place in an activity': { page: '/courseCheckout?id=1', path: '/v2/activity/order/createOrder' },
  'tickets for a sight': {
    page: '/scenicCheckout?id=1701',
    path: '/v1/fun/order/createOrder',
    pay: '提交订单',
  },
  'a set meal': {
    page: '/restaurantOrderConfirm?id=901&type=package',
    path: '/v2/rest/order/createOrder',
  },
  goods: {
    page: '/shopCheckOut?type=1&productId=周末鲜花束&skuId=向日葵&count=1&expressType=0',
    path: '/v2/shop/order/createOrder',
    pay: '去支付',
  },
}

// The phone lies in another zone, and its clock is wrong.
test.use({ timezoneId: 'Asia/Tokyo' })

for (const [what, { page, path, pay = '立即支付' }] of Object.entries(purchases)) {
  test(`${what}: an order whose answer was lost is the one that is paid, also after a restart`, async ({
    app,
  }) => {
    await app.page.clock.install({ time: Date.now() + 20 * 60 * 1000 })
    await app.signIn()
    await app.open(page)
    const button = app.top.getByRole('button', { name: pay })
    await app.answer({ path, drop: 'answer' })
    await button.click()
    await expect(app.page.getByText('网络异常，请检查你的网络！')).toBeVisible()

    await app.open(page)
    await button.click()
    await expect(app.top.getByText('收银台')).toBeVisible()
    expect(await app.requests(path)).toHaveLength(1)
  })
}
