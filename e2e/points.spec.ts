import { expect, test } from './app'

const points = '/v1/user/wallet/point/info'

test.beforeEach(({ app }) => app.signIn())

test('opens the ranking and the points code', async ({ app }) => {
  await app.open('/myPoints')
  await expect(app.top.getByRole('img', { name: '1280' })).toBeVisible()
  await expect(app.top.getByText('+300')).toBeVisible()
  await expect(app.top.getByText('-150')).toBeVisible()

  await app.top.getByRole('button', { name: '排行榜' }).click()
  await expect(app.top.getByText(/我的排名\s*11/)).toBeVisible()
  await expect(app.top.getByRole('img', { name: '名' })).toHaveCount(3)
  await app.top.getByRole('button', { name: '返回' }).click()

  await app.top.getByRole('button', { name: '积分码' }).click()
  await expect(app.top.getByRole('img', { name: 'qr code' })).toBeVisible()
})

test('reloads points that failed to load, and shows only the total without records', async ({ app }) => {
  await app.answer({ path: points, status: 500 })
  await app.answer({ path: points, body: { code: 200, data: {} } })
  await app.open('/myPoints')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByRole('img', { name: '0' })).toBeVisible()
  await expect(app.top.getByRole('listitem')).toHaveCount(0)
})

test('explains to users without a phone number why they have no code', async ({ app }) => {
  await app.answer({ path: '/v2/user/userInfo', times: 3, body: { code: 200, data: { nickName: '阿禾' } } })
  await app.open('/qrcodeView')
  await expect(app.top.getByText('请先绑定手机号')).toBeVisible()
})
