import { expect, test } from './app'

test('donates points to a union once, and updates its ranking', async ({ app }) => {
  await app.signIn()
  await app.open('/unionsDetail?id=2')
  await expect(app.top.getByText('排名2')).toBeVisible()
  await app.top.getByRole('button', { name: '去捐赠' }).click()
  const amount = app.top.getByPlaceholder('请输入捐赠数量')
  await amount.fill('1.5')
  await expect(amount).toHaveValue('1')
  await amount.fill('5000')
  await expect(amount).toHaveValue('1280')
  await amount.fill('230')
  await app.hammer(app.top.getByRole('button', { name: '确认捐赠' }))
  await expect(app.top.getByRole('img', { name: '1050' })).toBeVisible()
  expect(await app.requests('/v2/unionsUser/donate')).toHaveLength(1)

  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByText('排名1')).toBeVisible()
  await app.top.getByRole('button', { name: '查看榜单' }).click()
  await expect(app.top.getByRole('listitem').filter({ hasText: '许知夏' })).toContainText('455')
})

test('asks before donating again if the first donation had no response', async ({ app }) => {
  await app.signIn()
  const path = '/v2/unionsUser/donate'
  await app.open('/unionsScoreDonate?id=2')
  await app.top.getByPlaceholder('请输入捐赠数量').fill('200')
  const give = app.top.getByRole('button', { name: '确认捐赠' })
  await app.answer({ path, drop: true })
  await give.click()
  await expect(app.page.getByText('网络异常，请检查你的网络！')).toBeVisible()
  await app.page.waitForTimeout(600)
  await give.click()
  const question = app.page.getByRole('alertdialog', { name: '上次的200积分可能还在处理' })
  await question.getByRole('button', { name: '取消' }).click()
  expect(await app.requests(path)).toHaveLength(1)
})

test('publishes an activity of a union and cancels another one', async ({ neighbour }) => {
  await neighbour.open('/communityActivityManager?unionId=1')
  await neighbour.top.getByRole('button', { name: '发布活动' }).click()
  await neighbour.top.getByPlaceholder('请输入活动标题').fill('新年练球')
  await neighbour.top.getByPlaceholder('请输入活动人数').fill('12')
  await neighbour.top.getByRole('button', { name: '活动时间' }).click()
  for (const title of ['开始时间', '结束时间']) {
    await expect(neighbour.page.getByText(title)).toBeVisible()
    await neighbour.page.getByRole('button', { name: '确认' }).last().click()
  }
  await neighbour.top.getByRole('button', { name: '发布', exact: true }).click()
  await expect(neighbour.top.getByRole('article').first()).toContainText('新年练球')

  const practice = neighbour.top.getByRole('article').filter({ hasText: '周三练球' })
  await practice.getByRole('button', { name: '取消' }).click()
  await neighbour.page.getByRole('button', { name: '确定' }).click()
  await expect(practice).toHaveCount(0)
})
