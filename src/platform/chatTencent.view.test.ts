import TencentCloudChat from '@tencentcloud/chat'
import { expect, test, vi } from 'vitest'
import { tencentChat } from './chatTencent'

test('removes stored conversations at a sign-out, even those stored during it', async () => {
  const conversations = 'TIM_1400000000_1_conversationMap'
  const store = async () => localStorage.setItem(conversations, '["明天见"]')
  // Other tests use the same storage.
  const areStored = () => [conversations, 'preferences/lang'].map((key) => key in localStorage)
  const client = { setLogLevel() {}, registerPlugin() {}, on() {}, logout: store }
  vi.spyOn(TencentCloudChat, 'create').mockReturnValue(client as never)
  localStorage.setItem('preferences/lang', '"zh_CN"')
  await store()
  await tencentChat.logout()
  expect(areStored()).toEqual([false, true])

  await tencentChat.setUp(1400000000, '')
  await tencentChat.logout()
  expect(areStored()).toEqual([false, true])
})
