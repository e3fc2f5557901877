import { expect, test, type App } from './app'

const orderPath = '/v2/zone/order/createOrder'
const dayAfterToday = (app: App, days: number) =>
  app.top.getByRole('button', { name: /，\d{4}-\d\d-\d\d$/ }).nth(days)

test('books three hours of a room once, despite several taps', async ({ app, page }) => {
  await app.signIn()
  await app.open('/zoneList')
  await app.top.getByPlaceholder('搜索空间').fill('会议室')
  await page.keyboard.press('Enter')
  await app.top.getByRole('button', { name: /滨江共享会议室/ }).click()

  await dayAfterToday(app, 4).click()
  const hours = app.top.getByRole('button', { name: /[上下]午场/, disabled: false })
  const time = (await hours.first().getByText(':').textContent())!.trim()
  for (const index of [0, 1, 2]) await hours.nth(index).click()
  await expect(app.top.getByText('￥59.7')).toBeVisible()
  await app.top.getByRole('button', { name: '立即预订' }).click()

  await app.top.getByRole('checkbox', { name: '需要发票' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  const accept = app.top.getByRole('button', { name: '请确认所有条款并支付' })
  await app.top.getByRole('checkbox', { name: '安全须知' }).click()
  await expect(accept).toBeDisabled()
  await app.top.getByRole('checkbox', { name: '安全须知' }).click()

  await app.answer({ path: orderPath, delay: 1500 })
  await app.hammer(accept)
  await expect(app.top.getByText('收银台')).toBeVisible()
  expect(await app.requests(orderPath)).toHaveLength(1)
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()

  await expect(app.top.getByRole('heading', { name: '我的订单' })).toBeVisible()
  await expect(app.top.getByText('¥59.7').first()).toBeVisible()
  await app.settled()
  await page.goBack()
  await expect(app.top.getByRole('button', { name: time, disabled: true })).toBeVisible()
  await expect(app.top.getByRole('button', { name: '立即预订' })).toHaveCount(0)
})

test('shares a booked evening after a payment and the holder’s consent', async ({ app, neighbour }) => {
  await app.signIn()
  await app.open('/zoneDetail?zoneId=3')
  await dayAfterToday(app, 1).click()
  await app.top.getByRole('button', { name: /晚场/ }).click()
  await app.top.getByRole('button', { name: '与预订人商议' }).click()
  await expect(app.top.getByText('沈一舟')).toBeVisible()
  await app.top.getByRole('button', { name: '商议成功，去填写结果' }).click()

  const hours = app.top.getByPlaceholder('请输入')
  await hours.fill('9')
  await expect(hours).toHaveValue('3')
  await hours.fill('2')
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText('收银台')).toBeVisible()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByRole('heading', { name: '我的订单' })).toBeVisible()

  await neighbour.open('/postsMessageSystem')
  await neighbour.top.getByText('有邻居想使用您预订的部分时段，请确认').click()
  await expect(neighbour.top.getByText('许知夏')).toBeVisible()
  await neighbour.top.getByRole('button', { name: '确认无误' }).click()
  await expect(neighbour.top.getByText('已同意商议')).toBeVisible()
})
