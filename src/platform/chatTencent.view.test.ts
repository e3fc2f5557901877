import TencentCloudChat from '@tencentcloud/chat'
import { expect, test, vi } from 'vitest'
import { tencentChat } from './chatTencent'

test('removes stored conversations at a sign-out, even those stored during it', async () => {
  const store = async () => localStorage.setItem('TIM_1400000000_1_conversationMap', '["明天见"]')
  const client = { setLogLevel() {}, registerPlugin() {}, on() {}, logout: store }
  vi.spyOn(TencentCloudChat, 'create').mockReturnValue(client as never)
  localStorage.setItem('preferences/lang', '"zh_CN"')
  await store()
  await tencentChat.logout()
  expect(Object.keys(localStorage)).toEqual(['preferences/lang'])

  await tencentChat.setUp(1400000000, '')
  await tencentChat.logout()
  expect(Object.keys(localStorage)).toEqual(['preferences/lang'])
})
