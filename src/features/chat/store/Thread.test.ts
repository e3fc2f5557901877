import { beforeEach, expect, test } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { chat } from '@/platform/chat'
import type { ChatMessage } from '@/platform/chatRecords'
import { tellCompanionsOfSignOut } from '@/session/companions'
import { chatStore, deleteConversation, loadConversations, threadOf } from './chatStore'
import { readUnsent } from './unsent'

const around = useBackend()
const phone = () => (globalThis as unknown as { phone: { chat: { connected: boolean } } }).phone.chat

const me = '13800000000'
const group = 'group_g-breakfast'
const text = (text: string) => ({ kind: 'text' as const, text })
const textsOf = ({ messages }: { messages: ChatMessage[] }) =>
  messages.map(({ content }) => (content.kind === 'text' ? content.text : content.kind))

beforeEach(async () => {
  tellCompanionsOfSignOut()
  globalSettings.chatAppId = '1'
  storeImUserId(me)
  storeImUserSig(`sig-${me}-0`)
  await loadConversations()
})

/** What another member does, from a phone of their own. */
const asOther = async (operation: string, input: object, user = '13900000000') => {
  const headers = { uToken: `sig-${user}-0` }
  const body = JSON.stringify({ conversationID: group, ...input })
  await fetch(`${around.backend.url}/chat/${operation}`, { method: 'POST', headers, body })
}
const otherSays = (words: string) => asOther('send', { id: `13900000000-${words}`, content: text(words) })

test('months of a conversation come page by page, each message once, and the oldest ends it', async () => {
  const thread = threadOf('group_g-nightrun')
  await thread.load()
  expect(thread.messages).toHaveLength(15)
  await Promise.all([thread.loadOlder(), thread.loadOlder()])
  expect(thread.messages).toHaveLength(60)
  expect(textsOf(thread).at(0)).toContain('（9941）')

  const short = threadOf(group)
  await short.load()
  expect(short.hasOlder).toBe(false)
})

test('texts arrive in the order in which they were written, and none twice', async () => {
  const thread = threadOf(group)
  await thread.load()
  const known = thread.messages.length
  await around.backend.answer({ path: '/chat/send', delay: 100 })
  await Promise.all(['一', '二', '三'].map((words) => thread.send(text(words))))
  await otherSays('四')
  await expect.poll(() => textsOf(thread).slice(known)).toEqual(['一', '二', '三', '四'])
  expect(thread.messages.every(({ status }) => status === 'sent')).toBe(true)
})

test('a message whose answer was lost is sent again and still stands there once', async () => {
  const thread = threadOf(group)
  await thread.load()
  await thread.send(text('在吗'))
  // The service has kept it; the phone doesn't know.
  const sent = thread.messages.at(-1)!
  await thread.resend({ ...sent, status: 'waiting' })
  await thread.load()
  expect(textsOf(thread).filter((words) => words === '在吗')).toHaveLength(1)
})

test('what is written without a network waits, outlives the run, and goes out once there is one', async () => {
  const thread = threadOf(group)
  await thread.load()
  phone().connected = false
  await thread.send(text('到家了'))
  expect(thread.messages.at(-1)).toMatchObject({ status: 'waiting' })
  expect(readUnsent(group).messages).toMatchObject([{ content: text('到家了'), status: 'waiting' }])

  await otherSays('我也到了')
  phone().connected = true
  await expect.poll(() => textsOf(thread).slice(-2)).toEqual(['我也到了', '到家了'])
  await expect.poll(() => thread.messages.at(-1)!.status).toBe('sent')
  expect(readUnsent(group).messages).toEqual([])
})

test('after a long break everything that was missed is there, in order', async () => {
  const thread = threadOf(group)
  await thread.load()
  phone().connected = false
  const missed = Array.from({ length: 40 }, (_, index) => `第 ${index} 条`)
  for (const words of missed) await otherSays(words)
  phone().connected = true
  await expect.poll(() => textsOf(thread).slice(-40)).toEqual(missed)
  expect(textsOf(thread).at(0)).toBe('今天有虾仁小馄饨')
})

test('a long past is forgotten with the page, but nothing that is still to be sent', async () => {
  const thread = threadOf('group_g-nightrun')
  await thread.load()
  const refused = { ...thread.messages[0], id: 'refused', status: 'failed' as const, content: text('等我') }
  thread.messages = [refused, ...thread.messages]
  for (let page = 0; page < 3; page++) await thread.loadOlder()
  thread.leave()
  expect(thread.messages.length).toBeLessThan(62)
  expect(textsOf(thread)).toContain('等我')
  await thread.load()
  expect(textsOf(thread)).toContain('等我')
})

test('a recalled message is recalled for everybody, a deleted one is gone for one alone', async () => {
  const thread = threadOf(group)
  await thread.load()
  await otherSays('发错了')
  await expect.poll(() => textsOf(thread).at(-1)).toBe('发错了')
  await asOther('recallMessage', { id: '13900000000-发错了' })
  await expect.poll(() => thread.messages.at(-1)!.isRecalled).toBe(true)

  await thread.remove(thread.messages.at(-1)!)
  expect(textsOf(thread)).not.toContain('发错了')
  await thread.load()
  expect(textsOf(thread)).not.toContain('发错了')
})

test('a deleted conversation comes back without its past', async () => {
  await threadOf(group).load()
  threadOf(group).write('只写了一半')
  expect(await deleteConversation(group)).toBe(true)
  await otherSays('早')
  await threadOf(group).load()
  expect([textsOf(threadOf(group)), threadOf(group).draft]).toEqual([['早'], ''])
})

test('after a sign-out nothing of the user is left, not even what comes late', async () => {
  const thread = threadOf(group)
  thread.write('只写了一半')
  await around.backend.answer({ path: '/chat/getHistory', delay: 50 })
  const late = thread.load()
  tellCompanionsOfSignOut()
  await expect(late).rejects.toThrow()
  await chat.logout()
  expect([chatStore.conversations, thread.messages, thread.draft]).toEqual([null, [], ''])
  expect(threadOf(group)).not.toBe(thread)
  expect(threadOf(group).draft).toBe('')
})
