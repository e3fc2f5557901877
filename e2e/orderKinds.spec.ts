import { expect, test } from './app'

test.beforeEach(({ app }) => app.signIn())

const number = (kind: string, index: number) => `20261201${kind}${String(index).padStart(8, '0')}`

for (const [page, texts] of Object.entries({
  [`/orderDetailOfFoodTakeout?orderNo=${number('71', 1)}`]: [
    '待支付',
    '期望送达时间',
    '￥5.0',
    '￥53.0',
    '不要香菜，到了请打电话，门禁坏了上不来。',
  ],
  [`/orderDetailOfFoodTakeout?orderNo=${number('71', 2)}`]: ['配送中', '微辣,加面'],
  [`/orderDetailOfFoodTakeout?orderNo=${number('71', 3)}`]: [
    '请对商家扫码核销',
    `自提码：${number('71', 3)}`,
    '澄川里邻里中心一楼自提柜',
  ],
  [`/orderDetailOfMall?orderNo=${number('03', 2)}`]: ['配送中', '快递配送', '白云茶舍', '快递', '￥6.0'],
  [`/orderDetailOfRestaurant?orderNo=${number('09', 2)}`]: [
    /1张可用｜\d{4}-\d\d-\d\d到期$/,
    '水煮鱼 1 份',
    '到店出示券码即可，节假日通用。',
  ],
  [`/orderDetailOfScenic?orderNo=${number('17', 2)}`]: [
    '您当前有3张码待核销',
    '成人票（含观光船）',
    '￥180.0',
  ],
  '/orderDetailOfZone?orderNo=302': [/\d 15:00-16:00/, '需要发票', '￥39.8', '订单备注'],
  '/orderDetailOfZone?orderNo=304': ['沈一舟', '对方占用2小时'],
})) {
  test(`shows the order at ${page}`, async ({ app }) => {
    await app.open(page)
    for (const text of texts) await expect(app.top.getByText(text).first()).toBeVisible()
  })
}

test('shows the other tickets if the code of one can’t be loaded', async ({ app }) => {
  await app.answer({ path: '/v2/qrCode/orderV3', status: 500 })
  await app.open(`/orderDetailOfScenic?orderNo=${number('17', 2)}`)
  await expect(app.top.getByText('您当前有2张码待核销')).toBeVisible()
  expect((await app.requests('/v2/qrCode/orderV3')).map(({ query }) => query)).toEqual(
    [1, 2, 3].map((ticket) => ({ orderNo: `${number('17', 2)}-${ticket}` })),
  )
})

test('confirms delivered goods once, and then offers a review', async ({ app }) => {
  await app.open(`/orderDetailOfMall?orderNo=${number('03', 2)}`)
  await app.answer({ path: '/v2/shop/order/complete', delay: 500 })
  await app.top.getByRole('button', { name: '确认收货' }).dblclick()
  await expect(app.top).not.toContainText('快递配送')
  expect(await app.requests('/v2/shop/order/complete')).toHaveLength(1)
  await app.page.goBack()
  await expect(app.top.getByRole('heading', { name: '待评价' })).toBeVisible()
})

test('requests a refund for food by the id of its order', async ({ app }) => {
  await app.open(`/orderDetailOfFoodTakeout?orderNo=${number('71', 3)}`)
  await app.top.getByRole('button', { name: '申请退款' }).click()
  await app.page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('heading', { name: '退款中' })).toBeVisible()
  const [{ body }] = await app.requests('/v1/food/order/refund')
  expect(body).toEqual({ id: expect.stringMatching(/./) })
  expect(body.id).not.toContain('20261201')
})
