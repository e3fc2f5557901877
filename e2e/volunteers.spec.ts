import { expect, test } from './app'

test.use({ isFirstRun: true })

test('signs a volunteer in and out once, at the place of the service', async ({ app }) => {
  await app.phoneAtStart({ permissions: "permissions.locationWhenInUse = 'denied'" })
  await app.page.context().grantPermissions(['geolocation'])
  await app.page.context().setGeolocation({ latitude: 23.1, longitude: 113.3 })
  await app.open()
  await app.page.getByRole('button', { name: '同意', exact: true }).click()
  await app.signIn()
  await app.open('/volunteerHome')
  await app.top.getByRole('button', { name: '服务打卡' }).click()
  await expect(app.top.getByText('当前位置可打卡')).toBeVisible()
  await app.hammer(app.top.getByRole('button', { name: '签到', exact: true }))
  const signOut = app.top.getByRole('button', { name: '签退', exact: true })
  await expect(signOut).toHaveAttribute('aria-busy', 'false')
  await signOut.click()
  await expect(app.top.getByText('今日已完成')).toBeVisible()
  for (const kind of ['signIn', 'signOut'])
    expect(await app.requests(`/v2/volunteer/participation/business/${kind}`)).toHaveLength(1)

  await app.top.getByRole('button', { name: '签到统计' }).click()
  await expect(app.top.getByText('已签退')).toBeVisible()
})

test('asks for a résumé before voluntary work', async ({ neighbour: app }) => {
  await app.open('/courseDetail?id=n1-4')
  await app.top.getByRole('button', { name: '立即报名' }).click()
  await app.top.getByPlaceholder('请输入姓名').fill('沈一舟')
  await app.top.getByPlaceholder('简单描述您的经历').fill('社区图书角整理')
  const choosing = app.page.waitForEvent('filechooser')
  await app.top.getByRole('button', { name: 'PDF/WORD' }).click()
  await (
    await choosing
  ).setFiles({ name: '简历.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') })
  await expect(app.top.getByText('沈一舟的简历')).toBeVisible()
  await app.top.getByRole('button', { name: '确认创建' }).click()

  await app.top.getByRole('button', { name: '立即报名' }).click()
  await expect(app.top.getByRole('button', { name: '立即参与' })).toBeVisible()
  await app.open('/volunteerResume')
  await app.top.getByRole('button', { name: /沈一舟的简历/ }).click()
  expect(await app.phone('phone.links.opened')).toEqual([expect.stringMatching(/\.PDF$/)])
})
