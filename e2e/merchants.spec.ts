import { expect, test } from './app'

test('a neighbour finds a restaurant, buys a meal for four with a coupon and sees it among the orders', async ({
  app,
}) => {
  await app.signIn()
  await app.open('/restaurantList')
  await app.top.getByRole('tab', { name: '川菜' }).click()
  await app.top.getByRole('tabpanel').nth(1).getByRole('button', { name: '川味小馆四人欢聚套餐' }).click()

  await app.top.getByText('成都师傅掌勺').hover()
  await app.page.mouse.wheel(0, 500)
  await app.top.getByRole('tab', { name: '简介' }).click()
  await expect(app.top.getByText('带着狗也可以坐门口')).toBeInViewport()
  await expect(app.top.getByRole('tab', { name: '简介' })).toHaveAttribute('aria-selected', 'true')
  await app.top.getByRole('tab', { name: '套餐' }).click()
  await app.tap(app.top.getByRole('button', { name: '川味小馆四人欢聚套餐' }))
  await app.page.getByRole('button', { name: '立即购买' }).click()

  await app.top.getByRole('button', { name: /未选择优惠券/ }).click()
  await app.page.getByRole('radio').first().click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByText('￥248.0')).toBeVisible()
  await app.hammer(app.top.getByRole('button', { name: '立即支付' }))
  await expect(app.top.getByText('收银台')).toBeVisible()
  expect(await app.requests('/v2/rest/order/createOrder')).toHaveLength(1)
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByRole('article').first()).toContainText('川味小馆四人欢聚套餐')
})

test('a free voucher is the user’s at once', async ({ app }) => {
  await app.signIn()
  await app.open('/restaurantDetail?id=9')
  const voucher = app.top.getByRole('listitem').filter({ hasText: '新客尝鲜小食券' })
  await voucher.getByRole('button', { name: '抢购' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByRole('article').first()).toContainText('新客尝鲜小食券')
})

test('a family chooses a spot, a later day and tickets, and pays for them', async ({ app }) => {
  await app.signIn()
  await app.open('/scenicList')
  await app.top.getByRole('button', { name: '店铺分类' }).click()
  await app.top.getByRole('button', { name: '自然' }).click()
  await app.top.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('button', { name: '澄川湿地公园' }).click()

  const tickets = app.top.getByRole('region', { name: '门票' }).getByRole('listitem')
  await expect(tickets).toHaveCount(3)
  await app.top.getByRole('button', { name: '展开' }).click()
  await expect(tickets).toHaveCount(5)
  await tickets.first().getByRole('button', { name: '购票须知' }).click()
  await app.page.getByRole('button', { name: '立即购买' }).click()

  await app.top.getByRole('button', { name: '更多' }).click()
  await app.page.getByRole('button').filter({ hasText: '￥72.0' }).last().click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('button', { name: '增加' }).click()
  await expect(app.top.getByText('¥144.0')).toBeVisible()
  await app.top.getByRole('button', { name: '提交订单' }).click()
  await expect(app.top.getByText('收银台')).toBeVisible()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByRole('article').first()).toContainText('成人票（含观光船）')
})

test('a voucher is bought from the window of all', async ({ app }) => {
  await app.signIn()
  await app.open('/couponList')
  await app.top.getByRole('button', { name: '邻里中心花店代金券' }).click()
  await expect(app.top.getByText('提交订单')).toBeVisible()
  await expect(app.top.getByText('￥19.9').last()).toBeVisible()
})
