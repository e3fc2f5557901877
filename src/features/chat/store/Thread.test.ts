import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { chat, emitChat } from '@/platform/chat'
import type { ChatContent, ChatMessage } from '@/platform/chatRecords'
import { callSignOutListeners } from '@/session/sessionListeners'
import { chatStore, deleteConversation, loadConversations, threadOf } from './chatStore'
import { restoreUnsent, storeUnsent } from './unsent'

const around = useBackend()
const phone = () => (globalThis as unknown as { phone: { chat: { connected: boolean } } }).phone.chat

const me = '13800000000'
const group = 'group_g-breakfast'
const text = (text: string) => ({ kind: 'text' as const, text })
const textsOf = ({ messages }: { messages: ChatMessage[] }) =>
  messages.map(({ content }) => (content.kind === 'text' ? content.text : content.kind))

beforeEach(async () => {
  callSignOutListeners()
  globalSettings.chatAppId = '1'
  storeImUserId(me)
  storeImUserSig(`sig-${me}-0`)
  await loadConversations()
})

/** Does what a page of the conversation does. */
async function open(id: string) {
  const thread = threadOf(id)
  thread.enter()
  await thread.load()
  return thread
}

const asOther = async (operation: string, input: object, user = '13900000000') => {
  const headers = { uToken: `sig-${user}-0` }
  const body = JSON.stringify({ conversationID: group, ...input })
  await fetch(`${around.backend.url}/chat/${operation}`, { method: 'POST', headers, body })
}
const otherSays = (words: string) => asOther('send', { id: `13900000000-${words}`, content: text(words) })

test('loads older messages page by page without duplicates', async () => {
  const thread = await open('group_g-nightrun')
  expect(thread.messages).toHaveLength(15)
  await Promise.all([thread.loadOlder(), thread.loadOlder()])
  expect(thread.messages).toHaveLength(60)
  expect(textsOf(thread).at(0)).toContain('（9941）')

  expect((await open(group)).hasOlder).toBe(false)
})

test('sends messages in order and shows each once', async () => {
  const thread = await open(group)
  const known = thread.messages.length
  await around.backend.answer({ path: '/chat/send', delay: 100 })
  await Promise.all(['一', '二', '三'].map((words) => thread.send(text(words))))
  await otherSays('四')
  await expect.poll(() => textsOf(thread).slice(known)).toEqual(['一', '二', '三', '四'])
  expect(thread.messages.every(({ status }) => status === 'sent')).toBe(true)
})

test('sends a text after ten seconds, even before earlier photos', async () => {
  const thread = await open(group)
  const sentKinds = async () =>
    (await around.backend.requests('/chat/send')).map(({ body }) => (body.content as ChatContent).kind)
  await around.backend.answer({ path: '/chat/send', delay: 300, times: 3 })
  onTestFinished(() => void vi.useRealTimers())
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Without a file, because Node.js can't upload it.
  const photo = { kind: 'picture' } as ChatContent
  const sent = Promise.all([photo, photo, text('到了')].map((content) => thread.send(content)))
  await expect.poll(sentKinds).toEqual(['picture'])
  await vi.advanceTimersByTimeAsync(12_000)
  await sent
  expect(await sentKinds()).toEqual(['picture', 'text', 'picture'])
})

test('doesn’t send a queued message that the user has deleted', async () => {
  const thread = await open(group)
  await around.backend.answer({ path: '/chat/send', delay: 100 })
  const sent = Promise.all(['一', '二'].map((words) => thread.send(text(words))))
  await expect.poll(() => textsOf(thread).at(-1)).toBe('二')
  await thread.remove(thread.messages.at(-1)!)
  await sent
  expect(await around.backend.requests('/chat/send')).toHaveLength(1)
  expect(textsOf(thread).at(-1)).toBe('一')
})

test('shows a message once after sending it again', async () => {
  const thread = await open(group)
  await around.backend.answer({ path: '/chat/send', drop: 'answer' })
  await thread.send(text('在吗'))
  await thread.resend(thread.messages.at(-1)!)
  await thread.load()
  expect(textsOf(thread).filter((words) => words === '在吗')).toHaveLength(1)
})

test('doesn’t repeat a message after a restart if only its response was lost', async () => {
  const lost = { id: `${me}-到家了`, conversationID: group, content: text('到家了') }
  const timestamp = Date.now() / 1000
  await asOther('send', lost, me)
  for (let index = 0; index < 20; index++) await otherSays(`好${index}`)
  storeUnsent(group, '', [{ ...lost, timestamp, isSelf: true, status: 'sending' } as ChatMessage])
  const thread = threadOf(group)
  thread.enter()
  await Promise.all([thread.load(), thread.send(text('明天见'))])
  await around.backend.idle()
  const sent = (await around.backend.requests('/chat/send')).filter(({ body }) => body.id === lost.id)
  expect(sent).toHaveLength(1)
})

test('sends waiting messages before one that is written while the history loads', async () => {
  const waiting = { id: `${me}-甲`, conversationID: group, content: text('甲'), timestamp: Date.now() / 1000 }
  storeUnsent(group, '', [{ ...waiting, isSelf: true, status: 'waiting' } as ChatMessage])
  await around.backend.answer({ path: '/chat/getHistory', delay: 300 })
  const thread = threadOf(group)
  thread.enter()
  await Promise.all([thread.load(), thread.send(text('乙'))])
  await expect.poll(() => thread.messages.every(({ status }) => status === 'sent')).toBe(true)
  const sent = await around.backend.requests('/chat/send')
  expect(sent.map(({ body }) => body.content)).toEqual([text('甲'), text('乙')])
  expect(textsOf(thread).slice(-2)).toEqual(['甲', '乙'])
})

test('loads a failed history again at once if a new message waits for it', async () => {
  const thread = await open(group)
  await around.backend.answer({ path: '/chat/send', drop: true })
  await thread.send(text('甲'))
  thread.leave()
  await around.backend.answer({ path: '/chat/getHistory', drop: true })
  await expect(open(group)).rejects.toThrow()
  await thread.send(text('乙'))
  // Sooner than the next retry.
  const allSent = () => thread.messages.every(({ status }) => status === 'sent')
  await expect.poll(allSent, { timeout: 2500 }).toBe(true)
})

test('stores messages written offline and sends them when the connection is back', async () => {
  const thread = await open(group)
  phone().connected = false
  await thread.send(text('到家了'))
  expect(thread.messages.at(-1)).toMatchObject({ status: 'waiting' })
  expect(await restoreUnsent(group)).toMatchObject([{ content: text('到家了'), status: 'waiting' }])

  await otherSays('我也到了')
  phone().connected = true
  await expect.poll(() => textsOf(thread).slice(-2)).toEqual(['我也到了', '到家了'])
  await expect.poll(() => thread.messages.at(-1)!.status).toBe('sent')
  expect(await restoreUnsent(group)).toEqual([])
})

test('loads all missed messages in order', async () => {
  const thread = await open(group)
  phone().connected = false
  await thread.send(text('我先写着'))
  const missed = Array.from({ length: 40 }, (_, index) => `第 ${index} 条`)
  for (const words of missed) await otherSays(words)
  await around.backend.answer({ path: '/chat/getHistory', delay: 100 })
  phone().connected = true
  await expect.poll(() => chatStore.conversations?.[0].lastMessage?.content).toEqual(text('第 39 条'))
  await otherSays('都在吗')
  const all = ['今天有虾仁小馄饨', ...missed, '都在吗', '我先写着']
  await expect.poll(() => textsOf(thread).filter((words) => all.includes(words))).toEqual(all)
})

test('updates older messages that were read or recalled while offline', async () => {
  const thread = await open('c2c_13900000000')
  const asFriend = (operation: string, input = {}) =>
    asOther(operation, { conversationID: `c2c_${me}`, ...input })
  const friendSays = async (count: number, from: string) => {
    for (let index = 0; index < count; index++)
      await asFriend('send', { id: `13900000000-${from}${index}`, content: text(`${from}${index}`) })
  }
  await thread.send(text('门禁多少'))
  await friendSays(20, '门禁码')
  await expect.poll(() => textsOf(thread).at(-1)).toBe('门禁码19')

  phone().connected = false
  await asFriend('recallMessage', { id: '13900000000-门禁码0' })
  await asFriend('markRead')
  await friendSays(20, '在吗')
  phone().connected = true
  const find = (words: string) =>
    thread.messages.find(({ content }) => 'text' in content && content.text === words)
  await expect.poll(() => [find('门禁码0')?.isRecalled, find('门禁多少')?.isRead]).toEqual([true, true])
})

test('marks messages as read when the connection is back, unless newer ones have arrived', async () => {
  const thread = await open(group)
  const unread = () =>
    chatStore.conversations!.find(({ conversationID }) => conversationID === group)!.unreadCount
  const readOffline = async () => {
    phone().connected = false
    await thread.markRead()
  }
  expect(unread()).toBe(2)
  await readOffline()
  thread.leave()
  phone().connected = true
  await expect.poll(unread).toBe(0)

  await otherSays('在吗')
  await expect.poll(unread).toBe(1)
  await readOffline()
  await otherSays('人呢')
  phone().connected = true
  await expect.poll(unread).toBe(2)
  await thread.load()
  expect(await around.backend.requests('/chat/markRead')).toHaveLength(1)
})

test('shows all known messages when a page opens without a connection, and keeps them afterwards', async () => {
  const thread = await open('group_g-nightrun')
  await thread.loadOlder()
  await thread.remove(thread.messages.at(-1)!)
  thread.leave()
  await asOther('send', { conversationID: thread.id, id: `${me}-出发`, content: text('出发') }, me)
  await expect.poll(() => textsOf(thread).at(-1)).toBe('出发')
  phone().connected = false
  await expect(open(thread.id)).rejects.toThrow()
  expect(thread.messages).toHaveLength(60)
  const [oldest] = textsOf(thread)
  phone().connected = true
  await expect.poll(() => thread.isLoaded).toBe(true)
  expect(textsOf(thread)).toContain(oldest)
})

test('retries after lost responses', async () => {
  const thread = await open(group)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await around.backend.answer({ path: '/chat/send', drop: true })
  await thread.send(text('在吗'))
  expect(thread.messages.at(-1)!.status).toBe('waiting')
  await around.backend.answer({ path: '/chat/getHistory', drop: true })
  const later = async () => {
    await vi.advanceTimersByTimeAsync(1000)
    return thread.messages.at(-1)!.status
  }
  await expect.poll(later).toBe('sent')
  vi.useRealTimers()
  expect(textsOf(thread).filter((words) => words === '在吗')).toHaveLength(1)
})

test('drops old messages when a page opens again, and loads them without gaps', async () => {
  const id = 'group_g-nightrun'
  const thread = await open(id)
  await around.backend.answer({ path: '/chat/send', body: { code: 10007, message: '你已被禁言' } })
  await thread.send(text('等我'))
  for (let page = 0; page < 3; page++) await thread.loadOlder()
  thread.leave()

  await around.backend.answer({ path: '/chat/getHistory', drop: true })
  await expect(open(id)).rejects.toThrow()
  expect(thread.messages.length).toBeLessThan(20)
  await thread.load()
  await thread.loadOlder()
  const numbers = textsOf(thread).map((words) => Number(/（(\d+)）/.exec(words)?.[1]))
  const first = numbers[0]
  expect(numbers).toEqual([...numbers.slice(0, -1).map((_, index) => first + index), NaN])
  expect(textsOf(thread).at(-1)).toBe('等我')
  thread.leave()
})

test('shows messages recalled by others and removes deleted ones', async () => {
  const thread = await open(group)
  await otherSays('发错了')
  await expect.poll(() => textsOf(thread).at(-1)).toBe('发错了')
  await asOther('recallMessage', { id: '13900000000-发错了' })
  await expect.poll(() => thread.messages.at(-1)!.isRecalled).toBe(true)

  await thread.remove(thread.messages.at(-1)!)
  expect(textsOf(thread)).not.toContain('发错了')
  await thread.load()
  expect(textsOf(thread)).not.toContain('发错了')
})

test('shows earlier messages as read when the event only contains the last one', async () => {
  const thread = await open('c2c_13900000000')
  for (const words of ['在吗', '明天见']) await thread.send(text(words))
  emitChat('changedMessages', [{ ...thread.messages.at(-1)!, isRead: true }])
  expect(thread.messages.slice(-2).map(({ isRead }) => isRead)).toEqual([true, true])
})

test('starts a deleted conversation anew', async () => {
  await threadOf(group).load()
  threadOf(group).write('只写了一半')
  expect(await deleteConversation(group)).toBe(true)
  await otherSays('早')
  await threadOf(group).load()
  expect([textsOf(threadOf(group)), threadOf(group).draft]).toEqual([['早'], ''])
})

test('clears everything on sign-out and ignores late responses', async () => {
  const thread = threadOf(group)
  thread.write('只写了一半')
  await around.backend.answer({ path: '/chat/getHistory', delay: 50 })
  const late = thread.load()
  callSignOutListeners()
  await expect(late).rejects.toThrow()
  await chat.logout()
  expect([chatStore.conversations, thread.messages, thread.draft]).toEqual([null, [], ''])
  expect(threadOf(group)).not.toBe(thread)
  expect(threadOf(group).draft).toBe('')
})

test('drops queued messages on sign-out instead of sending them as the next user', async () => {
  const thread = await open(group)
  await around.backend.answer({ path: '/chat/send', delay: 300 })
  const sent = Promise.all(['一', '二'].map((words) => thread.send(text(words))))
  await expect.poll(() => around.backend.requests('/chat/send')).toHaveLength(1)

  callSignOutListeners()
  storeImUserId('13900000000')
  storeImUserSig('sig-13900000000-0')
  await loadConversations()
  await sent
  expect(await around.backend.requests('/chat/send')).toHaveLength(1)
})
