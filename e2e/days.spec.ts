import { expect, test } from './app'

test.slow()

test('keeps the scroll position of the home while the user likes, comments and chats', async ({
  app,
  page,
  neighbour,
}) => {
  await app.signIn()
  await app.open()
  const posts = page.locator('[role=tabpanel]:not([inert]) article')
  const post = posts.filter({ hasText: '社区食堂新菜单' })
  await expect(posts.first()).toBeVisible()
  await page.mouse.move(180, 500)
  await expect(async () => {
    await page.mouse.wheel(0, 300)
    await expect(post).toBeInViewport({ ratio: 1, timeout: 500 })
  }).toPass()
  // The post's own position changes while the list measures its rows.
  const scrolled = () => post.evaluate((post) => post.closest('.overflow-y-auto')?.scrollTop)
  await expect.poll(scrolled).toBeGreaterThan(100)
  const before = await scrolled()

  await app.tap(post.getByRole('button', { name: '社区食堂新菜单' }))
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
  await expect.poll(scrolled).toBe(before)

  const messages = page.getByRole('button', { name: '消息' })
  await messages.click()
  await app.top.getByRole('button', { name: '明早一起跑步吗' }).click()
  await app.top.getByLabel('消息', { exact: true }).fill('六点楼下见')
  await app.top.getByRole('button', { name: '发送', exact: true }).click()
  await expect(neighbour.top.getByText('六点楼下见')).toBeVisible()
})

test.describe('at the first start', () => {
  test.use({ isFirstRun: true })

  test('leads a new user from an activity to its payment, its review and a group chat', async ({
    app,
    page,
    neighbour,
  }) => {
    await app.open()
    await page.getByRole('button', { name: '同意', exact: true }).click()
    await page.getByRole('button', { name: '社区生活' }).click()
    await app.top.getByRole('button', { name: /周末亲子陶艺体验/ }).click()
    await app.top.getByRole('button', { name: '立即报名' }).click()
    await app.top.getByPlaceholder('请输入手机号').fill('13512345678')
    await app.top.getByPlaceholder('请输入验证码').fill('123456')
    await app.top.getByRole('checkbox').click()
    await app.top.getByRole('button', { name: '登录/注册' }).click()
    await app.top.getByRole('button', { name: '立即支付' }).click()
    await expect(app.top.getByText('收银台')).toBeVisible()
    await app.top.getByRole('button', { name: '立即支付' }).click()
    const order = app.top.getByRole('article').first()
    await expect(order).toContainText('周末亲子陶艺体验')
    await order.click()
    await expect(app.top.getByText('请对商家扫码核销')).toBeVisible()

    // The activity can be reviewed after the organiser has scanned the code.
    const attended = { id: '1', orderStatus: 11, activityName: '周末亲子陶艺体验', shopId: '11' }
    await app.answer({ path: '/v2/activity/order/info', body: { code: 200, data: attended } })
    await page.goBack()
    await order.click()
    await app.top.getByRole('button', { name: '去评价' }).click()
    await app.top.getByLabel('服务态度').fill('5')
    await app.top.getByPlaceholder('请输入你要评价的内容').fill('孩子做了一只猫')
    await app.top.getByRole('button', { name: '发布' }).click()
    await expect(page.getByText('感谢你发布宝贵的评价')).toBeVisible()

    await app.open()
    await page.getByRole('button', { name: '消息' }).click()
    await app.top.getByRole('button', { name: '发现群聊' }).click()
    await page.getByRole('menuitem', { name: '搜索群聊' }).click()
    await app.top.getByPlaceholder('输入关键词').fill('早餐')
    await app.top.getByPlaceholder('输入关键词').press('Enter')
    await app.top.getByRole('button', { name: '加入', exact: true }).click()
    await app.top.getByLabel('消息', { exact: true }).fill('大家好，我是新邻居')
    await app.top.getByRole('button', { name: '发送', exact: true }).click()
    await neighbour.open('/chatConversationDetail?conversationID=group_g-breakfast')
    await expect(neighbour.top.getByText('大家好，我是新邻居')).toBeVisible()
  })
})
