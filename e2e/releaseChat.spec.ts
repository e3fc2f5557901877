import { expect, test as base, type App } from './app'
import { message, say, sendPicture } from './chatPage'
import { ChatService } from './chatService'

const [friend, ownGroup, otherGroup] = ['13900000000', 'g-breakfast', 'g-nightrun']

/** The chat client of releases, signed in on a simulated service. */
const test = base.extend<{ service: ChatService }>({
  service: async ({ app, page }, use) => {
    const service = new ChatService([friend, ownGroup, otherGroup])
    await service.serve(page)
    await app.signIn()
    await use(service)
  },
})

const row = (app: App, id: string) => app.top.getByRole('button', { name: id })
async function openMessages(app: App) {
  await app.open()
  await app.page.getByRole('button', { name: '消息' }).click()
}

async function openChat(app: App, id = friend) {
  await row(app, id).click()
  await expect(message(app, '第40条')).toBeVisible()
}

test('shows the newest messages of a chat that a link opens at the start', async ({ app, service: _ }) => {
  await app.open(`/chatConversationDetail?conversationID=c2c_${friend}`)
  await expect(message(app, '第40条')).toBeInViewport()
})

test('marks two messages within a second as read', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app)
  service.write(friend, '在吗')
  await expect.poll(() => service.unread(friend)).toEqual([])
  service.write(friend, '明天见')
  await expect.poll(() => service.unread(friend)).toEqual([])
})

test('doesn’t show a deleted message again', async ({ app, service: _ }) => {
  await openMessages(app)
  await openChat(app)
  await message(app, '第39条').getByText('第39条').click({ delay: 600 })
  await app.page.getByRole('menuitem', { name: '删除' }).click()
  await app.page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await expect(message(app, '第39条')).toHaveCount(0)
  await app.top.getByLabel('返回').click()
  await openChat(app)
  await expect(message(app, '第39条')).toHaveCount(0)
})

test('shows when another user recalls an older message', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app)
  await expect(async () => {
    await app.page.mouse.wheel(0, -500)
    await expect(message(app, '第10条')).toBeVisible({ timeout: 500 })
  }).toPass()
  service.recall(friend, 9)
  await expect(app.top.getByText('撤回了一条消息')).toBeVisible()
  await expect(message(app, '第10条')).toHaveCount(0)
})

for (const [kind, send, content] of [
  ['text', (app: App) => say(app, '到家了'), '到家了'],
  ['picture', sendPicture, 'TIMImageElem'],
] as const)
  test(`sends a ${kind} once when the connection is back`, async ({ app, service }) => {
    await openMessages(app)
    await openChat(app)
    service.disconnect()
    await send(app)
    await expect(app.top.getByLabel('重新发送')).toBeVisible()
    expect(service.sent(content)).toHaveLength(0)

    service.reconnect()
    await expect.poll(() => service.sent(content)).toHaveLength(1)
    await expect(app.top.getByLabel('重新发送')).toHaveCount(0)
    expect(service.sent(content)).toHaveLength(1)
  })

test('keeps the order of texts written without a connection', async ({ app, page, service }) => {
  await page.clock.install()
  await openMessages(app)
  await openChat(app)
  service.disconnect()
  for (const text of ['甲', '乙', '丙']) await say(app, text)
  for (let second = 0; second < 13; second++) await page.clock.fastForward(1000)
  service.reconnect()
  await expect(async () => {
    await page.clock.fastForward(1000)
    expect(service.sent('Text')).toHaveLength(3)
  }).toPass()
  expect(JSON.stringify(service.sent('Text'))).toMatch(/甲.*乙.*丙/)
})

test('gives up on a picture that the service refuses', async ({ app, page, service }) => {
  await page.clock.install()
  await openMessages(app)
  await openChat(app)
  service.acceptsFiles = false
  await sendPicture(app)
  await expect(async () => {
    await page.clock.fastForward(1000)
    await expect(page.getByText('操作失败')).toBeVisible({ timeout: 500 })
    // The toast disappears after two seconds.
  }).toPass({ intervals: [0] })
})

test('says in Chinese why a message is refused', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app)
  service.refusal = 20012
  await say(app, '你好')
  await expect(app.page.getByText('你已被禁言')).toBeVisible()
})

test('keeps a refused message when the other user reads a later one', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app)
  service.refusal = 20012
  await say(app, '你好')
  const resend = message(app, '你好').getByRole('button', { name: '重新发送' })
  await expect(resend).toBeVisible()
  service.refusal = 0
  await say(app, '明天见')
  await expect.poll(() => service.sent('明天见')).toHaveLength(1)
  service.read(friend)
  await expect(message(app, '明天见')).toContainText('已读')
  await resend.click()
  await expect.poll(() => service.sent('你好')).toHaveLength(1)
  await expect(resend).toHaveCount(0)
  await expect(message(app, '你好')).not.toContainText('已读')
})

test('removes left and dismissed groups from the list', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app, ownGroup)
  await app.top.getByLabel('聊天设置').click()
  await app.top.getByRole('button', { name: '解散群聊' }).click()
  await app.page.getByRole('alertdialog').getByRole('button', { name: '解散' }).click()
  await expect(row(app, ownGroup)).toHaveCount(0)

  service.dismiss(otherGroup)
  await row(app, otherGroup).click()
  await app.page.getByRole('alertdialog', { name: '群聊已解散' }).getByRole('button').click()
  await expect(row(app, otherGroup)).toHaveCount(0)
  await expect(row(app, friend)).toBeVisible()
})

test('doesn’t list a chat without messages', async ({ app, service: _ }) => {
  await openMessages(app)
  await app.phone(
    "phone.links.emit('link', 'vorneluser://page/chatConversationDetail?conversationID=c2c_n5')",
  )
  await app.top.getByLabel('消息', { exact: true }).fill('你好')
  await app.top.getByLabel('返回').click()
  await expect(row(app, friend)).toBeVisible()
  await expect(row(app, 'n5')).toHaveCount(0)
})

test('shows missed messages soon after a lost connection', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app, otherGroup)
  service.disconnect()
  service.write(otherGroup, ...Array(350).fill('早'), '都在吗')
  // Without further requests, the SDK doesn't try again for up to a minute.
  await expect.poll(() => service.attempts).toBeGreaterThan(0)
  service.reconnect()
  await expect(message(app, '都在吗')).toBeVisible()
})

test('keeps showing missed messages, and marks them as read', async ({ app, service }) => {
  await openMessages(app)
  await openChat(app)
  service.disconnect()
  service.write(friend, '在吗', '明天见')
  await expect.poll(() => service.attempts).toBeGreaterThan(0)
  service.reconnect()
  await expect(message(app, '明天见')).toBeVisible()
  await expect.poll(() => service.unread(friend)).toEqual([])
  await say(app, '好')
  await expect.poll(() => service.sent('好')).toHaveLength(1)
  for (const text of ['在吗', '明天见']) await expect(message(app, text)).toBeVisible()
})
