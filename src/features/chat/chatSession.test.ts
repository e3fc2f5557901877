import { beforeEach, expect, test } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig, storeUserId } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { chat } from '@/platform/chat'
import type { ChatMessage } from '@/platform/chatRecords'
import type { Script } from '@/platform/standIn'
import { autoLoginChat, loginChat, onAppLifecycleForChat } from './chatSession'
import { keepUnsent } from './store/unsent'

const around = useBackend()
const { phone } = globalThis as unknown as { phone: { network: Script } }
const signature = '/v1/openim/user/getUserSig'
const settled = () => new Promise((resolve) => setTimeout(resolve, 200))
const logins = () => around.backend.requests('/chat/login')
const refuse = (code: number) =>
  around.backend.answer({ path: '/chat/login', times: 9, body: { code, message: 'expired' } })

beforeEach(async () => {
  globalSettings.chatAppId = '1'
  await chat.logout()
})

test('an expired signature is replaced, but not without end', async () => {
  await refuse(70001)
  await loginChat('1', 'old')
  await expect.poll(logins, { timeout: 5000 }).toHaveLength(4)
  await settled()
  expect(await logins()).toHaveLength(4)
  expect((await logins()).at(-1)!.headers.utoken).toBe('sig-13800000000-new')
})

test('a signature that arrives after a sign-out is not used', async () => {
  await refuse(6206)
  await around.backend.answer({ path: signature, delay: 100 })
  await loginChat('1', 'old')
  void storeUserId('another')
  await settled()
  expect(await logins()).toHaveLength(1)
})

test('a former user’s login that is answered late does not take the next one’s place', async () => {
  await around.backend.answer({ path: '/chat/login', delay: 200 })
  const former = loginChat('13800000000', 'sig-13800000000-0')
  await expect.poll(logins).toHaveLength(1)
  void storeUserId('another')
  await Promise.all([former, loginChat('13900000000', 'sig-13900000000-0')])
  expect(await chat.getLoggedInUser()).toBe('13900000000')
})

test('chat goes on with the last run’s signature, once, and not after a sign-out', async () => {
  await autoLoginChat()
  expect(await logins()).toHaveLength(0)
  storeImUserId('1')
  storeImUserSig('sig-1-0')
  await Promise.all([autoLoginChat(), autoLoginChat()])
  await autoLoginChat()
  expect(await logins()).toHaveLength(1)
  expect(await chat.getLoggedInUser()).toBe('1')
})

test('what the last run could not send goes out by itself, but not what was refused', async () => {
  const me = '13800000000'
  const conversationID = 'group_g-breakfast'
  const content = { kind: 'text', text: '在吗' }
  const message = (status: string) => ({ id: `${me}-${status}`, conversationID, status, content })
  keepUnsent(conversationID, '', ['sending', 'failed', 'waiting'].map(message) as ChatMessage[])
  storeImUserId(me)
  storeImUserSig(`sig-${me}-0`)
  await autoLoginChat()
  const sent = async () => (await around.backend.requests('/chat/send')).map(({ body }) => body.id)
  await expect.poll(sent).toEqual([`${me}-sending`, `${me}-waiting`])
})

test.each([
  ['the connection', 'c2c_n1', () => phone.network.emit('connections', ['wifi'])],
  ['the app', 'c2c_n2', () => onAppLifecycleForChat('resumed')],
])(
  'a sign-in that was lost is made up for when %s comes back, and what waited goes out',
  async (_, conversationID, comeBack) => {
    const sender = '13800000000'
    const message = {
      id: `${sender}-1`,
      conversationID,
      status: 'waiting',
      content: { kind: 'text', text: '在吗' },
    }
    keepUnsent(conversationID, '', [message as ChatMessage])
    storeImUserId(sender)
    storeImUserSig(`sig-${sender}-0`)
    await around.backend.answer({ path: '/chat/login', drop: true, delay: 300 })
    const lost = autoLoginChat()
    await expect.poll(logins).toHaveLength(1)
    void comeBack()
    await lost
    await expect.poll(() => around.backend.requests('/chat/send')).toHaveLength(1)
  },
)
