import type { Locator } from '@playwright/test'
import { expect, test, type App } from './app.ts'
import { message, say, sendPicture } from './chatPage.ts'

const group = '澄川里早餐群'

const openTalk = (app: App, id: string) => app.open(`/chatConversationDetail?conversationID=${id}`)

/** How many files wait in the browser's storage to be sent. */
const storedFiles = (app: App) =>
  app.page.evaluate(async () => (await (await caches.open('files')).keys()).length)

async function openMenuOf(app: App, text: string) {
  await message(app, text).getByText(text).click({ delay: 600 })
}

async function swipeLeft(app: App, row: Locator) {
  const { x, y, width, height } = (await row.boundingBox())!
  const devTools = await app.page.context().newCDPSession(app.page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', moved = 0) =>
    devTools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + width - 40 - moved, y: y + height / 2 }],
    })
  await touch('touchStart')
  for (let moved = 10; moved <= 120; moved += 10) await touch('touchMove', moved)
  await touch('touchEnd')
}

test('delivers, counts, marks as read and recalls messages between two users', async ({ app, neighbour }) => {
  await app.signIn()
  await app.open()
  await app.page.getByRole('button', { name: '消息' }).click()
  const entry = app.top.getByRole('button', { name: '沈一舟' })
  await expect(entry).toContainText('[表情]')

  await openTalk(neighbour, 'c2c_13800000000')
  await say(neighbour, '晚上去河边吗')
  await say(neighbour, '八点')
  await expect(entry).toContainText('八点')
  await expect(entry).toContainText('2')
  await expect(message(neighbour, '八点')).not.toContainText('已读')

  await entry.click()
  await expect(message(app, '晚上去河边吗')).toBeVisible()
  await expect(message(neighbour, '八点')).toContainText('已读')
  await say(app, '好，带上伞')
  await expect(message(neighbour, '好，带上伞')).toBeVisible()

  await openMenuOf(app, '好，带上伞')
  await app.page.getByRole('menuitem', { name: '撤回' }).click()
  await expect(app.top.getByText('你撤回了一条消息')).toBeVisible()
  await expect(neighbour.top.getByText('对方 撤回了一条消息')).toBeVisible()
  await expect(neighbour.top.getByText('好，带上伞')).toHaveCount(0)

  await app.page.getByLabel('返回').last().click()
  await expect(entry).toContainText('你撤回了一条消息')
  await expect(entry).not.toContainText('2')
})

test('sends and receives the messages of an offline time after a reload', async ({ app, neighbour }) => {
  await app.signIn()
  await openTalk(app, 'group_g-breakfast')
  await openTalk(neighbour, 'group_g-breakfast')
  await expect(message(app, '我要两把')).toBeVisible()

  await app.phone('phone.chat.connected = false')
  await say(app, '豆浆还有吗')
  await expect(message(app, '豆浆还有吗').getByLabel('重新发送')).toBeVisible()
  await say(neighbour, '有，快来')
  await app.top.getByLabel('消息', { exact: true }).fill('马上')
  // Drafts are saved shortly after the last key.
  await expect.poll(() => app.phone('JSON.stringify(localStorage)')).toContain('马上')

  await app.page.reload()
  await expect(message(neighbour, '豆浆还有吗')).toBeVisible()
  await expect(message(app, '有，快来')).toBeVisible()
  await expect(message(app, '豆浆还有吗')).toHaveCount(1)
  await expect(app.top.getByLabel('消息', { exact: true })).toHaveValue('马上')
})

test('sends a picture that waited for the network after a restart, and then what followed it', async ({
  app,
  neighbour,
}) => {
  await app.signIn()
  await openTalk(app, 'group_g-breakfast')
  await openTalk(neighbour, 'group_g-breakfast')
  const articles = neighbour.top.getByRole('article')
  await expect(message(neighbour, '我要两把')).toBeVisible()
  const before = await articles.count()

  await app.phone('phone.chat.connected = false')
  await sendPicture(app)
  await expect(app.top.getByLabel('重新发送')).toBeVisible()
  await say(app, '今天的豆浆')
  await expect(app.top.getByLabel('重新发送')).toHaveCount(2)
  await expect.poll(() => storedFiles(app)).toBe(1)

  await app.page.reload()
  await expect(message(neighbour, '今天的豆浆')).toBeVisible()
  await expect(articles.nth(before).getByLabel('查看图片')).toBeVisible()
  await expect(articles.nth(before + 1)).toContainText('今天的豆浆')
  await expect(app.top.getByLabel('重新发送')).toHaveCount(0)
  await expect.poll(() => storedFiles(app)).toBe(0)
})

test('creates a group, invites a friend and tells members when it is dismissed', async ({
  app,
  neighbour,
}) => {
  await app.signIn()
  await app.open('/createGroup')
  await app.top.getByPlaceholder('请输入群名称').fill('阳台种菜')
  await app.top.getByRole('button', { name: '立即创建' }).click()
  await expect(app.page.getByText('请输入群介绍')).toBeVisible()
  await app.top.getByPlaceholder('写一段话介绍你的群聊~').fill('交换种子和经验')
  // Buttons ignore a second tap within half a second.
  await app.page.waitForTimeout(600)
  await app.top.getByRole('button', { name: '立即创建' }).click()
  await expect(app.top.getByText('群聊创建成功！')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '阳台种菜(1)' })).toBeVisible()

  await neighbour.open()
  await neighbour.page.getByRole('button', { name: '消息' }).click()
  await app.top.getByLabel('聊天设置').click()
  await app.top.getByRole('button', { name: '邀请好友' }).click()
  await app.top.getByRole('button', { name: '沈一舟' }).click()
  await app.top.getByRole('button', { name: '邀请', exact: true }).click()
  await expect(app.top.getByText('群成员 (2)')).toBeVisible()

  await neighbour.top.getByRole('button', { name: '阳台种菜' }).click()
  await expect(neighbour.top.getByText('许知夏 邀请 沈一舟 加入了群聊')).toBeVisible()
  await say(neighbour, '我有薄荷苗')

  await app.top.getByRole('button', { name: '解散群聊' }).click()
  await app.page.getByRole('button', { name: '解散', exact: true }).click()
  await expect(app.page.locator('.page')).toHaveCount(1)
  await expect(neighbour.page.getByRole('alertdialog', { name: '群聊已解散' })).toBeVisible()
  await expect(neighbour.page.getByRole('button', { name: '阳台种菜' })).toHaveCount(0)
})

test('lets administrators approve a request to join a group', async ({ app, neighbour }) => {
  await app.signIn()
  await app.open('/chat/group/search')
  await app.top.getByPlaceholder('输入关键词').fill('快递')
  await app.top.getByPlaceholder('输入关键词').press('Enter')
  await app.top.getByRole('button', { name: '申请加入' }).click()
  await expect(app.page.getByText('已申请，请等待群主审批')).toBeVisible()

  await openTalk(neighbour, 'group_g-parcels')
  await neighbour.top.getByRole('button', { name: '2 条入群申请' }).click()
  const application = neighbour.top.getByRole('article').filter({ hasText: '许知夏' })
  await application.getByRole('button', { name: '同意' }).click()
  await expect(application).toContainText('已同意')

  await openTalk(app, 'group_g-parcels')
  await expect(app.top.getByText('许知夏 加入了群聊')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '三号楼快递互助(5)' })).toBeVisible()
})

test('closes an open panel with the back key, and leaves at once with the arrow', async ({ app }) => {
  await app.signIn()
  await openTalk(app, 'group_g-breakfast')
  const stickers = app.top.getByRole('button', { name: '表情' })
  const clapping = app.top.getByRole('button', { name: '鼓掌' })
  await expect(message(app, '我要两把')).toBeVisible()
  await stickers.click()
  await expect(clapping).toBeVisible()
  await app.phone("phone.shell.emit('backKey')")
  await expect(clapping).toHaveCount(0)
  await expect(message(app, '我要两把')).toBeVisible()
  await stickers.click()
  await expect(clapping).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await expect(app.page.locator('.page')).toHaveCount(1)
})

test('loads older messages without moving the visible ones', async ({ app }) => {
  await app.signIn()
  await openTalk(app, 'group_g-nightrun')
  await expect(message(app, '（10000）')).toBeInViewport()
  const list = app.top.locator('.overflow-y-auto').first()
  await list.hover()
  await app.page.mouse.wheel(0, -900)
  const read = message(app, '（9990）')
  await expect(read).toBeInViewport()
  await app.answer({ path: '/chat/getHistory', delay: 300 })
  const before = await read.boundingBox()
  await app.page.waitForTimeout(1500)
  expect((await read.boundingBox())!.y).toBeCloseTo(before!.y, 0)
  await app.page.mouse.wheel(0, -3000)
  await expect(message(app, '（9960）')).toBeAttached()
})

test('keeps the reading position after a lost connection, and hides recalled messages', async ({ app }) => {
  await app.signIn()
  await openTalk(app, 'c2c_13900000000')
  await expect(message(app, '好，谢谢')).toBeVisible()
  const friend = (operation: string, input: object) =>
    app.page.request.post(`/api/chat/${operation}`, {
      headers: { uToken: 'sig-13900000000-0' },
      data: { conversationID: 'c2c_13800000000', ...input },
    })
  const friendSays = async (count: number, words: string) => {
    for (let index = 1; index <= count; index++) {
      const content = { kind: 'text', text: `${words}${index}` }
      await friend('send', { id: `13900000000-${words}${index}`, content })
    }
  }
  await friendSays(1, '门禁码')
  await friendSays(20, '早')
  await expect(message(app, '早20')).toBeInViewport()
  await app.top.locator('.overflow-y-auto').first().hover()
  await app.page.mouse.wheel(0, -2000)
  const read = message(app, '门禁码1')
  await app.still(read)
  const { y } = (await read.boundingBox())!

  await app.phone('phone.chat.connected = false')
  await friend('recallMessage', { id: '13900000000-门禁码1' })
  await friendSays(20, '晚')
  await app.phone('phone.chat.connected = true')
  const recalled = app.top.getByText('对方 撤回了一条消息')
  await expect(recalled).toBeVisible()
  expect(Math.abs((await recalled.boundingBox())!.y - y)).toBeLessThan(20)
  await app.top.getByRole('button', { name: '20 条新消息' }).click()
  await expect(message(app, '晚20')).toBeInViewport()
})

test('scrolls to the first unread message', async ({ app }) => {
  await app.signIn()
  await app.open()
  for (let index = 1; index <= 50; index++) {
    const content = { kind: 'text', text: `第${index}句` }
    const data = { id: `13900000000-${index}`, conversationID: 'c2c_13800000000', content }
    await app.page.request.post('/api/chat/send', { headers: { uToken: 'sig-13900000000-0' }, data })
  }
  await app.page.getByRole('button', { name: '消息' }).click()
  await app.top.getByRole('button', { name: '沈一舟' }).click()
  await expect(message(app, '第50句')).toBeInViewport()
  const unread = app.top.getByRole('button', { name: '50 条新消息' })
  await app.tap(unread)
  await expect(app.top.getByText('以下为新消息')).toBeInViewport()
  await expect(message(app, '第1句')).toBeInViewport()
  await expect(unread).toHaveCount(0)
})

test('loads the notices above the chats once the phone is online', async ({ app, page }) => {
  await app.signIn()
  await app.answer({ path: '/v1/feed/msg/notify', drop: true })
  await app.open()
  await page.getByRole('button', { name: '消息' }).click()
  await expect(app.top.getByRole('button', { name: '林小满' })).toBeVisible()
  await expect(app.top.getByText('供水管道检修')).toHaveCount(0)
  await app.phone("phone.network.emit('connections', ['wifi'])")
  await expect(app.top.getByText('供水管道检修')).toBeVisible()
})

test('ignores a second quick tap on 发送', async ({ app }) => {
  await app.signIn()
  await openTalk(app, 'group_g-breakfast')
  await app.top.getByLabel('消息', { exact: true }).fill('早')
  await app.settled()
  await app.top.getByRole('button', { name: '发送', exact: true }).dblclick()
  await expect(message(app, '早')).toHaveCount(1)
  await expect(app.top.getByLabel('消息', { exact: true })).toBeFocused()
  await app.top.getByRole('button', { name: '更多' }).click({ delay: 500 })
  await expect(app.top.getByRole('button', { name: '相册' })).toBeVisible()
})

test('deletes a conversation by a swipe, and shows it again with the next message', async ({
  app,
  neighbour,
}) => {
  await app.signIn()
  await app.open()
  await app.page.getByRole('button', { name: '消息' }).click()
  const entry = app.top.getByRole('button', { name: group })
  await swipeLeft(app, entry)
  await app.top.locator('.van-swipe-cell', { hasText: group }).getByRole('button', { name: '删除' }).click()
  await expect(entry).toHaveCount(0)
  await openTalk(neighbour, 'group_g-breakfast')
  await say(neighbour, '明天有花卷')
  await expect(entry).toContainText('明天有花卷')
  await entry.click()
  await expect(message(app, '明天有花卷')).toBeVisible()
  await expect(app.top.getByText('我要两把')).toHaveCount(0)
})
