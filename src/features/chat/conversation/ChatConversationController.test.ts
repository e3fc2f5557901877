import { expect, test } from 'vitest'
import { standOnPage } from '@/framework/controllers/testPages'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { loadConversations } from '../store/chatStore'
import { ChatConversationController } from './ChatConversationController'

const around = useBackend()
const phone = () => (globalThis as unknown as { phone: { chat: { connected: boolean } } }).phone.chat

test('a conversation that was opened without a network finds the first unread message once there is one', async () => {
  globalSettings.chatAppId = '1'
  storeImUserId('13800000000')
  storeImUserSig('sig-13800000000-0')
  await loadConversations()
  phone().connected = false
  await fetch(`${around.backend.url}/chat/send`, {
    method: 'POST',
    headers: { uToken: 'sig-13900000000-0' },
    body: JSON.stringify({
      id: '13900000000-1',
      conversationID: 'c2c_13800000000',
      content: { kind: 'text', text: '在家吗' },
    }),
  })
  const talk = standOnPage(new ChatConversationController(), { conversationID: 'c2c_13900000000' })
  await talk.loadAndMarkCompleted()

  phone().connected = true
  await expect.poll(() => [talk.unread, talk.thread.isLoaded]).toEqual([1, true])
  expect(await talk.findFirstUnread()).toBe('13900000000-1')
})
