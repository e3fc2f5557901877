import { expect, test } from 'vitest'
import { chatStore } from '@/features/chat/store/chatStore'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import type { ChatConversation } from '@/platform/chatRecords'
import { GroupChatCardController } from './GroupChatCardController'

useBackend()
useTestPages('/maintenanceHome')

const conversations = ['c2c_n1', 'group_g-breakfast', 'group_g-staff'].map(
  (conversationID) => ({ conversationID }) as ChatConversation,
)

test('shows the staff’s group chat to its members, once its conversation has loaded', async () => {
  chatStore.conversations = conversations.slice(0, 2)
  const { controller: card } = await openController(GroupChatCardController, '/maintenanceHome')
  expect([card.group?.name, card.conversation]).toEqual(['物业工程班', undefined])
  chatStore.conversations = conversations
  expect(card.conversation?.conversationID).toBe('group_g-staff')

  signInAs('13500000000')
  const { controller: other } = await openController(GroupChatCardController, '/maintenanceHome')
  expect([other.group, other.conversation]).toEqual([null, undefined])
})
