import { expect, test, type App } from './app'

interface Purchase {
  page: string
  path: string
  choose?: (app: App) => Promise<void>
  pay?: string
}

async function chooseDish(app: App) {
  await app.top.getByRole('button', { name: '凉菜小食', exact: true }).click()
  const dish = app.top.getByRole('article').filter({ hasText: '凉拌黄瓜' })
  await app.tap(dish.getByRole('button', { name: '增加' }))
  await app.top.getByRole('button', { name: '去结算' }).click()
}

const chooseTomorrow = (app: App) =>
  app.top
    .getByRole('button', { name: /，\d{4}-\d\d-\d\d$/ })
    .nth(1)
    .click()

async function chooseHour(app: App) {
  await chooseTomorrow(app)
  await app.top
    .getByRole('button', { name: /[上下]午场/, disabled: false })
    .first()
    .click()
  await app.top.getByRole('button', { name: '立即预订' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
}

const purchases: Record<string, Purchase> = {
  'a place in an activity': { page: '/courseCheckout?id=2', path: '/v2/activity/order/createOrder' },
  'tickets for a sight': {
    page: '/scenicCheckout?id=1701',
    path: '/v1/fun/order/createOrder',
    pay: '提交订单',
  },
  'a set meal': {
    page: '/restaurantOrderConfirm?id=901&type=package',
    path: '/v2/rest/order/createOrder',
  },
  'a voucher': { page: '/restaurantOrderConfirm?id=501&type=coupon', path: '/v2/coupon/order/createOrder' },
  'dinner at home': {
    page: '/takeOuthome?id=71',
    path: '/v1/food/order/create',
    choose: chooseDish,
    pay: '去支付',
  },
  'an hour in a hall': {
    page: '/zoneDetail?zoneId=1',
    path: '/v2/zone/order/createOrder',
    choose: chooseHour,
    pay: '请确认所有条款并支付',
  },
  goods: {
    page: '/shopCheckOut?type=1&productId=周末鲜花束&skuId=向日葵&count=1&expressType=0',
    path: '/v2/shop/order/createOrder',
    pay: '去支付',
  },
}

// The phone is in another time zone, and its clock is wrong.
test.use({ timezoneId: 'Asia/Tokyo' })

for (const [what, { page, path, choose, pay = '立即支付' }] of Object.entries(purchases)) {
  test(`goes on to pay for ${what} when the response to the order is lost`, async ({ app }) => {
    await app.page.clock.install({ time: Date.now() + 20 * 60 * 1000 })
    await app.signIn()
    await app.open(page)
    await choose?.(app)
    await app.answer({ path, drop: 'answer' })
    await app.top.getByRole('button', { name: pay }).click()
    await expect(app.top.getByText('收银台')).toBeVisible()
    await expect(app.page.getByText('网络异常，请检查你的网络！')).toBeHidden()
    expect(await app.requests(path)).toHaveLength(1)
  })
}

test('offers an unpaid order for the same thing when the checkout opens, and leaves the choice', async ({
  app,
}) => {
  await app.signIn()
  await app.open('/courseCheckout?id=1')
  const question = app.page.getByRole('alertdialog', { name: '你有一笔未支付的订单' })
  await expect(question.getByText(/周末亲子陶艺体验.*¥66.0/s)).toBeVisible()
  await question.getByRole('button', { name: '查看订单' }).click()
  await expect(app.top.getByText('待支付')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText('收银台')).toBeVisible()
  expect(await app.requests('/v2/activity/order/createOrder')).toHaveLength(1)
})

test('asks before the payment if the price has risen', async ({ app }) => {
  await app.signIn()
  await app.open('/restaurantOrderConfirm?id=501&type=coupon')
  await app.answer({
    path: '/v2/pay/payState',
    body: { code: 200, data: { payAmount: 99, totalAmount: 99 } },
  })
  await app.top.getByRole('button', { name: '立即支付' }).click()
  const question = app.page.getByRole('alertdialog', { name: '价格已变更为 ¥99.0' })
  await question.getByRole('button', { name: '取消' }).click()
  await expect(app.top.getByText('我的优惠券')).toBeVisible()
})

test('leads from an hour that looks taken to the user’s own unpaid order', async ({ app }) => {
  await app.signIn()
  const { page, choose, pay } = purchases['an hour in a hall']
  await app.open(page)
  await chooseTomorrow(app)
  const free = app.top.getByRole('button', { name: /[上下]午场/, disabled: false }).first()
  const hour = (await free.getByText(':').textContent())!.trim()
  await choose!(app)
  await app.top.getByRole('button', { name: pay }).click()
  await expect(app.top.getByText('收银台')).toBeVisible()

  await app.open(page)
  await chooseTomorrow(app)
  await app.top.getByRole('button', { name: hour }).click({ force: true })
  const question = app.page.getByRole('alertdialog', { name: '你有一笔未支付的订单' })
  await question.getByRole('button', { name: '查看订单' }).click()
  await expect(app.top.getByText('待支付')).toBeVisible()
  await expect(app.top.getByText(hour)).toBeVisible()
})

test('says that donated points have arrived, and gives more only after a tap on that button', async ({
  app,
}) => {
  const path = '/v2/unionsUser/donate'
  await app.signIn()
  await app.open('/unionsScoreDonate?id=2')
  const question = app.page.getByRole('alertdialog', { name: '上次捐赠的200积分已提交' })
  const donateTwice = async () => {
    await app.top.getByRole('textbox').fill('200')
    await app.answer({ path, drop: 'answer' })
    await app.answer({ path: '/v1/user/wallet/point/info', status: 500 })
    await app.top.getByRole('button', { name: '确认捐赠' }).click()
    await expect(app.page.getByText('网络异常，请检查你的网络！')).toBeVisible()
    // The button ignores quick second taps.
    await app.page.waitForTimeout(500)
    await app.top.getByRole('button', { name: '确认捐赠' }).click()
    // A new dialog ignores taps for a moment.
    await question.getByRole('button', { name: '知道了' }).click({ trial: true })
  }
  await donateTwice()
  await app.page.mouse.click(20, 20)
  await expect(app.page.getByText('捐赠成功')).toBeVisible()
  expect(await app.requests(path)).toHaveLength(1)

  await donateTwice()
  await question.getByRole('button', { name: '再捐一次' }).click()
  await expect(app.page.getByText('捐赠成功')).toBeVisible()
  expect(await app.requests(path)).toHaveLength(3)
})
