import { expect, test } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { chatPages, leaveConversation, openChatSettings, openConversation } from './routes'

const names = () => pages.routes.map((route) => `${route.path} ${route.text('conversationID')}`.trim())

test('keeps one conversation open, and closes it and its settings when the user leaves the group', () => {
  pages.install([{ path: '/', page: async () => ({ default: {} }) }, ...Object.values(chatPages)], () => null)
  void pages.open('/')
  void openConversation('c2c_a')
  void openConversation('c2c_a')
  expect(names()).toEqual(['/', '/chatConversationDetail c2c_a'])
  void pages.open('/myGroupList')
  void openConversation('group_b')
  expect(names()).toEqual(['/', '/chatConversationDetail group_b'])

  void openChatSettings('group_b')
  leaveConversation('group_b', pages.current!)
  expect(names()).toEqual(['/'])
})
