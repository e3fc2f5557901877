import type { ChatContentOf, ChatMessage } from '@/platform/chatRecords'
import { CallMessageParser } from './CallMessageParser'
import {
  readGroupCreation,
  readHyperlinkMessage,
  readLinkMessage,
  type HyperlinkChatMessage,
} from './customMessages'

/** How a payload of the app's own is shown: as a line of the conversation itself, or as somebody's words. */
interface CustomMessage {
  line?: string
  text?: string
  hyperlink?: HyperlinkChatMessage
  call?: CallMessageParser
}

/** In the first form that it can be read in. */
export function readCustomMessage(message: ChatMessage): CustomMessage {
  const content = message.content as ChatContentOf<'custom'>
  if (content.data === 'group_create') return { text: '群聊创建成功！' }
  const creation = message.conversationID.startsWith('group_') ? readGroupCreation(content) : null
  if (creation !== null) return { line: creation }
  const notice = readLinkMessage(content)
  if (notice) return { line: notice.text ?? '' }
  const hyperlink = readHyperlinkMessage(content)
  if (hyperlink) return { hyperlink }
  const call = new CallMessageParser(message)
  if (!call.isCallMessage || call.excluded) return { text: '[自定义]' }
  return call.scope === 'group' ? { line: call.text } : { call }
}
