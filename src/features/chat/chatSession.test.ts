import { beforeEach, expect, test } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig, storeUserId } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { chat } from '@/platform/chat'
import type { ChatMessage } from '@/platform/chatRecords'
import type { Script } from '@/platform/standIn'
import { autoLoginChat, loginChat, onAppLifecycleForChat } from './chatSession'
import { storeUnsent } from './store/unsent'

const around = useBackend()
const { phone } = globalThis as unknown as { phone: { network: Script } }
const signature = '/v1/openim/user/getUserSig'
const logins = () => around.backend.requests('/chat/login')
const rejectLogins = (code: number) =>
  around.backend.answer({ path: '/chat/login', times: 9, body: { code, message: 'expired' } })

beforeEach(async () => {
  globalSettings.chatAppId = '1'
  await chat.logout()
})

test('refreshes an expired signature up to three times', async () => {
  await rejectLogins(70001)
  await loginChat('1', 'old')
  await expect.poll(logins).toHaveLength(4)
  await around.backend.idle()
  expect(await logins()).toHaveLength(4)
  expect((await logins()).at(-1)!.headers.utoken).toBe('sig-13800000000-new')
})

test('ignores a signature that arrives after a sign-out', async () => {
  await rejectLogins(6206)
  await around.backend.answer({ path: signature, delay: 100 })
  await loginChat('1', 'old')
  void storeUserId('another')
  await around.backend.idle()
  expect(await logins()).toHaveLength(1)
})

test('keeps the current user logged in when the previous user’s login ends late', async () => {
  await around.backend.answer({ path: '/chat/login', delay: 200 })
  const previous = loginChat('13800000000', 'sig-13800000000-0')
  await expect.poll(logins).toHaveLength(1)
  void storeUserId('another')
  await Promise.all([previous, loginChat('13900000000', 'sig-13900000000-0')])
  expect(await chat.getLoggedInUser()).toBe('13900000000')
})

test('logs in once with the stored signature', async () => {
  await autoLoginChat()
  expect(await logins()).toHaveLength(0)
  storeImUserId('1')
  storeImUserSig('sig-1-0')
  await Promise.all([autoLoginChat(), autoLoginChat()])
  await autoLoginChat()
  expect(await logins()).toHaveLength(1)
  expect(await chat.getLoggedInUser()).toBe('1')
})

test('sends the last run’s unsent messages, except rejected ones', async () => {
  const me = '13800000000'
  const conversationID = 'group_g-breakfast'
  const content = { kind: 'text', text: '在吗' }
  const message = (status: string) => ({ id: `${me}-${status}`, conversationID, status, content })
  storeUnsent(conversationID, '', ['sending', 'failed', 'waiting'].map(message) as ChatMessage[])
  storeImUserId(me)
  storeImUserSig(`sig-${me}-0`)
  await autoLoginChat()
  const sent = async () => (await around.backend.requests('/chat/send')).map(({ body }) => body.id)
  await expect.poll(sent).toEqual([`${me}-sending`, `${me}-waiting`])
})

test.each([
  ['the connection', 'c2c_n1', () => phone.network.emit('connections', ['wifi'])],
  ['the app', 'c2c_n2', () => onAppLifecycleForChat('resumed')],
])('logs in and sends waiting messages when %s is back', async (_, conversationID, trigger) => {
  const sender = '13800000000'
  const message = {
    id: `${sender}-1`,
    conversationID,
    status: 'waiting',
    content: { kind: 'text', text: '在吗' },
  }
  storeUnsent(conversationID, '', [message as ChatMessage])
  storeImUserId(sender)
  storeImUserSig(`sig-${sender}-0`)
  await around.backend.answer({ path: '/chat/login', drop: true, delay: 300 })
  const lost = autoLoginChat()
  await expect.poll(logins).toHaveLength(1)
  void trigger()
  await lost
  await expect.poll(() => around.backend.requests('/chat/send')).toHaveLength(1)
})
