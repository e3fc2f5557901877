import TencentCloudChat from '@tencentcloud/chat'
import { expect, onTestFinished, test, vi } from 'vitest'
import { emitChat } from './chat'
import { tencentChat } from './chatTencent'
import type { ChatMessage } from './chatRecords'
import { files } from './files'

/** Replaces the SDK. */
async function useClient(operations: object) {
  const client = { setLogLevel() {}, registerPlugin() {}, on() {}, isReady: () => true, ...operations }
  vi.spyOn(TencentCloudChat, 'create').mockReturnValue(client as never)
  await tencentChat.setUp(1400000000, '')
}

test('removes stored conversations at a sign-out, even those stored during it', async () => {
  const conversations = 'TIM_1400000000_1_conversationMap'
  const store = async () => localStorage.setItem(conversations, '["明天见"]')
  // Other tests use the same storage.
  const areStored = () => [conversations, 'preferences/lang'].map((key) => key in localStorage)
  localStorage.setItem('preferences/lang', '"zh_CN"')
  await store()
  await tencentChat.logout()
  expect(areStored()).toEqual([false, true])

  await useClient({ logout: store })
  await tencentChat.logout()
  expect(areStored()).toEqual([false, true])
})

test('logs the next user in and loads the chats only after the previous one is logged out', async () => {
  const calls: string[] = []
  const logout = async () => {
    await new Promise((resolve) => setTimeout(resolve, 10))
    calls.push('logout')
  }
  const getConversationList = async () => calls.push('list')
  await useClient({ logout, login: async () => calls.push('login'), getConversationList })
  await Promise.all([tencentChat.logout(), tencentChat.getConversationList(), tencentChat.login('n1', '')])
  expect(calls).toEqual(['logout', 'list', 'login'])
})

test('counts a conversation that the service has deleted already as deleted', async () => {
  await useClient({ deleteConversation: () => Promise.reject({ code: 2500 }) })
  expect(await tencentChat.deleteConversation('group_g')).toMatchObject({ code: 0 })
})

test('reports a group that the user has joined already', async () => {
  await useClient({ joinGroup: async () => ({ data: { status: 'AlreadyInGroup' } }) })
  expect(await tencentChat.joinGroup('g')).toMatchObject({ code: 10013 })
})

test('loads a history a second later if the SDK allows no more requests', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const getMessageListHopping = vi
    .fn()
    .mockRejectedValueOnce({ code: 2996 })
    .mockResolvedValue({ data: { messageList: [], isCompleted: true } })
  await useClient({ getMessageListHopping })
  const history = tencentChat.getHistory('group_g', '20')
  await vi.advanceTimersByTimeAsync(1000)
  expect(await history).toMatchObject({ code: 0 })
})

test.each([
  ['video/mp4', 'video'],
  ['video/quicktime', 'video'],
  ['video/webm', 'file'],
])('sends a recording of the type %s as a %s', async (type, kind) => {
  const create = (kind: string) => () => ({ kind })
  const sendMessage = vi.fn().mockRejectedValue({})
  await useClient({ createVideoMessage: create('video'), createFileMessage: create('file'), sendMessage })
  emitChat('connected')
  const address = files.add(new Blob(['…'], { type }), 'camera')
  const content = { kind: 'video', address, seconds: 3 }
  await tencentChat.send({ id: `me-${type}`, conversationID: 'c2c_n1', content } as ChatMessage)
  expect(sendMessage).toHaveBeenCalledWith({ kind })
})

test.each([
  ['a known code', { code: 10010, message: 'group not found' }, '群聊已不存在'],
  ['an unknown code', { code: 10015, message: 'group id invalid' }, '操作失败（10015）'],
  ['a text for users', { code: 10016, message: '本群只限三号楼' }, '本群只限三号楼'],
  ['no network', { code: 2800, message: '' }, '网络异常，请检查网络'],
])('describes %s in Chinese', async (_, error, desc) => {
  await useClient({ joinGroup: () => Promise.reject(error) })
  expect(await tencentChat.joinGroup('g')).toMatchObject({ code: error.code, desc })
})
