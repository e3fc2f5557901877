/*
 * Words the notices that stand in a conversation instead of a message bubble: group events,
 * recalled messages and certain custom messages.
 */
import type { ChatMessage, GroupTip } from '@/platform/chatRecords'
import { readCustomMessage } from '../custom/readCustomMessage'

function groupTipText({ event, operator, members, name, notification }: GroupTip): string {
  const who = members.join('、')
  switch (event) {
    case 'joined':
      // Equal names mean that someone joined unaided. Several members, joined as 'A、B', differ
      // from a single operator 'A' and read as an invitation.
      return who === operator ? `${who} 加入了群聊` : `${operator} 邀请 ${who} 加入了群聊`
    case 'left':
      return `${who} 退出了群聊`
    case 'removed':
      return `${operator} 将 ${who} 移出了群聊`
    case 'madeAdmin':
      return `${who} 成为群管理员`
    case 'unmadeAdmin':
      return `${who} 不再是群管理员`
    case 'changed':
      // A new name takes precedence if the announcement changed as well.
      if (name) return `${operator} 修改群名称为“${name}”`
      return notification ? `${operator} 发布了群公告：${notification}` : `${operator} 修改了群资料`
    default:
      return '群信息有更新'
  }
}

export function recalledText({ isSelf, nickName, conversationID }: ChatMessage): string {
  if (isSelf) return '你撤回了一条消息'
  return `${conversationID.startsWith('c2c_') ? '对方' : nickName} 撤回了一条消息`
}

/** Null if the message is displayed as one of its sender. */
export function noticeOf(message: ChatMessage): string | null {
  const { content, isRecalled } = message
  // Comes first, so that a recalled message no longer shows its content, whatever its kind.
  if (isRecalled) return recalledText(message)
  if (content.kind === 'tip') return groupTipText(content)
  return (content.kind === 'custom' && readCustomMessage(message).notice) || null
}
