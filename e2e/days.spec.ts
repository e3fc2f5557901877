import { expect, test } from './app'

/** Days in the life of the app, each across many of its features. */

test('an evening: scrolling, liking, answering, and the list stands where it was', async ({
  app,
  page,
  neighbour,
}) => {
  await app.signIn()
  await app.open()
  const posts = page.locator('[role=tabpanel]:not([inert]) article')
  await expect(posts.first()).toBeVisible()
  const post = posts.filter({ hasText: '社区食堂新菜单' })
  await post.scrollIntoViewIfNeeded()
  const scrolled = () => posts.first().evaluate((post) => post.closest('.overflow-y-auto')!.scrollTop)
  const before = await scrolled()
  expect(before).toBeGreaterThan(100)

  await post.getByRole('button', { name: '社区食堂新菜单' }).click()
  await app.settled()
  const like = app.top.getByRole('button', { name: /人喜欢/ }).first()
  await like.click()
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await app.top.getByRole('button', { name: '我来说两句' }).click()
  await page.getByRole('dialog').getByRole('textbox').fill('真好看')
  await page.getByRole('dialog').getByRole('textbox').press('Enter')
  await expect(app.top.getByText('真好看')).toBeVisible()

  await neighbour.open('/chatConversationDetail?conversationID=c2c_13800000000')
  await neighbour.top.getByLabel('消息', { exact: true }).fill('明早一起跑步吗')
  await neighbour.top.getByRole('button', { name: '发送', exact: true }).click()
  await page.goBack()
  expect(await scrolled()).toBe(before)

  const messages = page.getByRole('button', { name: '消息' })
  await messages.click()
  await app.top.getByRole('button', { name: '明早一起跑步吗' }).click()
  await app.top.getByLabel('消息', { exact: true }).fill('六点楼下见')
  await app.top.getByRole('button', { name: '发送', exact: true }).click()
  await expect(neighbour.top.getByText('六点楼下见')).toBeVisible()
})
