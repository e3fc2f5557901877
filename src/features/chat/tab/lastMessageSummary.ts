import type { ChatMessage } from '@/platform/chatRecords'
import { recalledText } from '../conversation/tipTexts'
import { readLinkMessage } from '../custom/customMessages'

export function formatLastMessageSummary(message: ChatMessage | null): string {
  if (message?.isRecalled) return recalledText(message)
  const content = message?.content
  switch (content?.kind) {
    case 'text':
      return content.text
    case 'custom':
      return readLinkMessage(content)?.text ?? ''
    case 'picture':
      return '[图片]'
    case 'voice':
      return '[语音]'
    case 'video':
      return '[视频]'
    case 'file':
      return `[文件] ${content.fileName}`
    case 'location':
      return '[位置]'
    case 'sticker':
      return '[表情]'
    case 'tip':
      return '[群提醒]'
    case 'merged':
      return '[聊天记录]'
    default:
      return ''
  }
}
