import { expect, test, type App } from './app'

const tab = (app: App) => app.page.getByRole('button', { name: '社区生活' })
const back = (app: App) => app.top.getByRole('button', { name: '返回' })
const charges = '/v1/card/createChargeOrder'

test('opens everything in the community tab without a sign-in', async ({ app, page }) => {
  // The server refuses guests here.
  await app.answer({ path: '/v1/community/queryCommunityInfo', body: { code: 401, message: '请先登录' } })
  await app.open()
  await tab(app).click()
  await expect(app.top.getByText('水彩入门')).toBeVisible()
  for (const [entry, title] of [
    ['热门活动', '活动'],
    ['空间', '空间'],
    ['课程', '水彩入门'],
    ['社区日', '社区日：百家宴'],
  ]) {
    await app.top.getByRole('button', { name: entry, exact: true }).click()
    await expect(page.locator('.page')).toHaveCount(2)
    await expect(app.top.getByText(title, { exact: true }).first()).toBeVisible()
    await page.goBack()
    await expect(page.locator('.page')).toHaveCount(1)
  }
  await expect(page.getByPlaceholder('请输入手机号')).toHaveCount(0)
})

test('switches the community in the tab and on the community page', async ({ app }) => {
  await app.signIn()
  await app.open()
  await tab(app).click()
  await app.top.getByRole('button', { name: '第1张图片' }).click()
  await app.settled()
  await app.page.frameLocator('iframe').getByRole('link', { name: '社区', exact: true }).click()
  await expect(app.top.getByText('关于小区供水管道检修的通知')).toBeVisible()
  await app.top.getByRole('button', { name: '关闭' }).click()
  await back(app).click()
  await expect(app.top.getByText('水彩入门')).toBeVisible()
  const before = (await app.requests('/v2/activity/pageIndex')).length
  await app.top.getByRole('button', { name: '澄川里社区' }).click()
  await app.page.getByText('东城花园').click()
  await app.page.getByRole('button', { name: '确认' }).click()
  await expect(app.top.getByRole('button', { name: '东城花园' })).toBeVisible()
  await expect(app.top.getByText('水彩入门')).toHaveCount(0)
  expect(await app.requests('/v2/activity/pageIndex')).toHaveLength(before)
  await app.open('/communityHome')
  await expect(app.top.getByText('周六上午中心广场有旧衣回收车')).toBeVisible()
})

test('buys the membership card once, and recharges it', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open('/communityMine')
  await app.top.getByRole('button', { name: '立即开卡' }).click()
  await expect(app.top.getByText('0.0', { exact: true })).toBeVisible()
  await app.top.getByRole('button', { name: '立即开卡' }).dblclick()
  await expect(app.top.getByText('￥200.0')).toBeVisible()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText(/卡内余额：\s*200\.0/)).toBeVisible()
  expect(await app.requests(charges)).toHaveLength(1)

  await app.top.getByRole('button', { name: '立即充值' }).click()
  await app.top.getByPlaceholder('请输入金额').fill('50')
  await app.top.getByRole('button', { name: '立即充值' }).click()
  await expect(app.top.getByText('￥50.0')).toBeVisible()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await expect(app.top.getByText('250.0')).toBeVisible()
  await expect(app.top.getByText('+50.00')).toBeVisible()
  await back(app).click()
  await expect(app.top.getByText('250.0')).toBeVisible()
  expect((await app.requests(charges)).map(({ body }) => body.chargeAmount)).toEqual(['200.0', '50'])
})

test('marks a finished task and adds its points', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open('/communityMine')
  await app.top.getByRole('button', { name: '去登记' }).click()
  await app.top.getByPlaceholder('请输入姓名').fill('阿禾')
  await app.top.getByPlaceholder('简单描述您的经历').fill('社区图书角整理')
  await app.top.getByRole('button', { name: '确认创建' }).click()
  await expect(app.top.getByRole('button', { name: '已完成' })).toHaveCount(1)
  await expect(app.top.getByRole('button', { name: '去登记' })).toHaveCount(0)
  await app.open('/myPoints')
  await expect(app.top.getByText('完成任务：完成志愿者登记')).toBeVisible()
})
