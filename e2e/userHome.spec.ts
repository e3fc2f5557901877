import { expect, test } from './app'

test('scrolls the header of a profile away with each of its lists', async ({ app }) => {
  await app.signIn()
  await app.open('/postsUser?uid=13900000000')
  const tab = (name: string) => app.top.getByRole('tab', { name })
  const inView = (name: string) =>
    expect(app.top.getByRole('heading', { name, exact: true })).toBeInViewport()
  const scroll = async (row: string, distance: number) => {
    await app.still(app.top.getByText(row))
    await app.top.getByText(row).hover()
    await app.page.mouse.wheel(0, distance)
  }
  await expect(app.top.getByRole('button', { name: '私信' })).toBeInViewport()

  await tab('活动').tap()
  await scroll('河岸清洁志愿行动', 2000)
  await inView('沈一舟')
  await expect(app.top.getByRole('button', { name: '私信' })).not.toBeInViewport()

  // The other lists begin right below the rest of the header.
  await tab('课程').tap()
  await expect(app.top.getByText('水彩入门')).toBeInViewport()
  await inView('沈一舟')
  await scroll('水彩入门', -2000)
  await expect(app.top.getByRole('button', { name: '私信' })).toBeInViewport()
  await tab('动态').tap()
  await expect(app.top.getByRole('button', { name: '私信' })).toBeInViewport()
})

test('shows the tapped avatar and name while the profile loads', async ({ app }) => {
  await app.signIn()
  await app.open('/postsDetail?id=10096')
  await app.answer({ path: '/v2/user/profile/n5', delay: 3000 })
  await app.top.getByRole('button', { name: 'Momo和她的猫' }).first().click()
  await expect(app.top.getByText('Momo和她的猫')).toBeVisible()
  await expect(app.top.getByRole('tab')).toHaveCount(0)
  await expect(app.top.getByRole('tab', { name: '动态' })).toBeVisible()
})

test('says so when a link leads to no user', async ({ app }) => {
  await app.open('/postsUser')
  await expect(app.top.getByText('用户不存在')).toBeVisible()
})
