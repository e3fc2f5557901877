import { expect, test } from './app'

const createOrder = '/v2/activity/order/createOrder'

test('signs up once, pays, and gets a refund from the organiser', async ({ app, neighbour }) => {
  await app.signIn()
  await app.open('/courseDetail?id=1')
  await app.top.getByRole('button', { name: '立即报名' }).click()
  await app.page.getByRole('button', { name: '重新下单' }).click()
  await app.top.getByRole('button', { name: '增加' }).click()
  await expect(app.top.getByText('￥76.0').last()).toBeVisible()
  await app.settled()
  await app.answer({ path: createOrder, delay: 1000 })
  await app.hammer(app.top.getByRole('button', { name: '立即支付' }))
  await expect(app.top.getByText('收银台')).toBeVisible()
  expect((await app.requests(createOrder)).map(({ body }) => body)).toEqual([
    { activityId: '1', sessionId: '1-1', ticketId: '1-1-1', peoples: 2 },
  ])
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText('我的订单')).toBeVisible()

  const order = app.top.getByRole('article').filter({ hasText: '周末亲子陶艺体验' }).first()
  await app.tap(order.getByRole('button', { name: '申请退款' }))
  await app.page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(order.getByText('退款中')).toBeVisible()

  await neighbour.open('/courseActivityRefundUser?id=1')
  const request = neighbour.top.getByRole('article').filter({ hasText: '许知夏' }).first()
  await request.getByRole('button', { name: '同意' }).click()
  await expect(request.getByText('已退款')).toBeVisible()
  await expect(request.getByRole('button')).toHaveCount(0)
})

test('lets a participant review an activity after the check-in', async ({ app }) => {
  await app.signIn()
  await app.open()
  await app.phone("phone.links.emit('link', `${location.origin}/api/web/links`)")
  const web = app.page.frameLocator('iframe')
  await web.getByRole('link', { name: '活动签到' }).click()
  const ticket = web.getByRole('button', { name: '许知夏：周末亲子陶艺体验（2人）' })
  await ticket.click()
  await expect(ticket).toHaveCount(0)

  await app.open('/orderDetailOfActivity?orderNo=202612010100000002')
  await expect(app.top.getByRole('heading', { name: '待评价' })).toBeVisible()
  await app.top.getByRole('button', { name: '评价' }).click()
  await app.top.getByPlaceholder('请输入你要评价的内容').fill('杯子捏得很开心')
  await app.top.getByRole('button', { name: '发布' }).click()
  await expect(app.page.getByText('感谢你发布宝贵的评价')).toBeVisible()
  await app.open('/orderDetailOfActivity?orderNo=202612010100000002')
  await expect(app.top.getByRole('heading', { name: '已完成' })).toBeVisible()
})

test('saves a draft of an activity once, and publishes it although the response is lost', async ({
  neighbour: app,
}) => {
  await app.open('/courseCreate')
  await app.top.getByPlaceholder('请输入活动标题').fill('周日包饺子')
  await app.top.getByRole('button', { name: '返回' }).click()
  await app.page.getByRole('button', { name: '再想想' }).click()
  await app.hammer(app.top.getByRole('button', { name: '存草稿' }))
  await expect(app.page.getByPlaceholder('请输入活动标题')).toHaveCount(0)
  expect(await app.requests('/v2/activity/draft/save')).toHaveLength(1)

  await app.open('/courseDraft')
  await app.top.getByRole('button', { name: '周日包饺子' }).click()
  await app.top.getByLabel('活动人数').fill('8')
  await app.top.getByRole('button', { name: /活动时间/ }).click()
  await app.page.getByRole('button', { name: '下一步' }).click()
  await app.page.getByRole('button', { name: '完成' }).last().click()
  await app.answer({ path: '/v2/activity/save', drop: 'answer' })
  await app.top.getByRole('button', { name: '发布活动' }).click()
  await expect(app.page.getByText('发布成功')).toBeVisible()
  expect(await app.requests('/v2/activity/save')).toHaveLength(1)

  await app.open('/myActivityList')
  await expect(app.top.getByRole('article').first()).toContainText('周日包饺子')
})
