import type { ChatContentOf, ChatMessage } from '@/platform/chatRecords'
import { CallMessageParser } from './CallMessageParser'
import {
  readGroupCreation,
  readHyperlinkMessage,
  readLinkMessage,
  type HyperlinkChatMessage,
} from './customMessages'

/** A `notice` is displayed on its own, the others as a message of the sender. */
interface CustomMessage {
  notice?: string
  text?: string
  hyperlink?: HyperlinkChatMessage
  call?: CallMessageParser
}

export function readCustomMessage(message: ChatMessage): CustomMessage {
  const content = message.content as ChatContentOf<'custom'>
  if (content.data === 'group_create') return { text: '群聊创建成功！' }
  const creation = message.conversationID.startsWith('group_') ? readGroupCreation(content) : null
  if (creation !== null) return { notice: creation }
  const link = readLinkMessage(content)
  if (link) return { notice: link.text ?? '' }
  const hyperlink = readHyperlinkMessage(content)
  if (hyperlink) return { hyperlink }
  const call = new CallMessageParser(message)
  if (!call.isCallMessage || call.excluded) return { text: '[自定义]' }
  return call.scope === 'group' ? { notice: call.text } : { call }
}
