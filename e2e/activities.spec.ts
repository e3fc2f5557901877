import { expect, test } from './app'

const createOrder = '/v2/activity/order/createOrder'

test('a neighbour signs up once, pays, and gets the money back from the organiser', async ({
  app,
  neighbour,
}) => {
  await app.signIn()
  await app.open('/courseDetail?id=1')
  await app.top.getByRole('button', { name: '立即报名' }).click()
  await app.top.getByRole('radio', { name: '11:00-13:00' }).click()
  await app.top.getByRole('button', { name: '增加' }).click()
  await expect(app.top.getByText('￥76.0').last()).toBeVisible()
  await app.settled()
  await app.answer({ path: createOrder, delay: 1000 })
  await app.hammer(app.top.getByRole('button', { name: '立即支付' }))
  await expect(app.top.getByText('收银台')).toBeVisible()
  expect((await app.requests(createOrder)).map(({ body }) => body)).toEqual([
    { activityId: '1', sessionId: '1-2', ticketId: '1-2-1', peoples: 2 },
  ])
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText('我的订单')).toBeVisible()

  const order = app.top.getByRole('article').filter({ hasText: '周末亲子陶艺体验' }).first()
  await order.getByRole('button', { name: '申请退款' }).click()
  await app.page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(order.getByText('退款中')).toBeVisible()

  await neighbour.open('/courseActivityRefundUser?id=1')
  const request = neighbour.top.getByRole('article').filter({ hasText: '许知夏' })
  await request.getByRole('button', { name: '同意' }).click()
  await expect(request.getByText('已退款')).toBeVisible()
  await expect(request.getByRole('button')).toHaveCount(0)
})
