/*
 * Checks that a conversation opened without a connection still finds its first unread message once
 * the connection is back. The message is posted while the phone is offline, so the controller can
 * count it only in the refresh that follows reconnecting.
 */
import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { loadConversations } from '../store/chatStore'
import { ChatConversationController } from './ChatConversationController'

const around = useBackend()
const phone = () => (globalThis as unknown as { phone: { chat: { connected: boolean } } }).phone.chat

test('finds the first unread message of a conversation that was opened offline', async () => {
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
  // Each side names the conversation after the other one, so this id differs from the one the
  // message was posted to.
  const chat = attachToPage(new ChatConversationController(), { conversationID: 'c2c_13900000000' })
  await chat.loadAndMarkCompleted()

  phone().connected = true
  // Nothing awaitable marks the end of the work that reconnecting starts, hence the polling.
  await expect.poll(() => [chat.unread, chat.thread.isLoaded]).toEqual([1, true])
  expect(await chat.findFirstUnread()).toBe('13900000000-1')
})
