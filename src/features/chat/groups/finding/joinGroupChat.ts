import { logVerbose } from '@/data/log'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import { alreadyMember } from '@/platform/chatRecords'
import { autoLoginChat } from '../../chatSession'
import { openGroupConversation } from '../../routes'
import type { GroupChat } from '../groupChats'

export function joinLabel({ isInGroup, applyJoinOption }: GroupChat) {
  if (isInGroup) return '去聊天'
  return applyJoinOption === 'FreeAccess' ? '加入' : '申请加入'
}

export const groupTitle = ({ name, memberNum }: GroupChat) =>
  memberNum === null ? (name ?? '') : `${name ?? ''} (${memberNum})`

export async function joinGroupChat(group: GroupChat, onJoined: () => unknown) {
  if (group.isInGroup !== false) return openGroupConversation(group)
  if (group.applyJoinOption === 'DisableApply') return showToast('禁止申请')
  await autoLoginChat()
  const { code, desc } = await chat.joinGroup(group.groupId ?? '')
  logVerbose(`handleChat:${desc},${code}`)
  const wasMember = code === alreadyMember
  if (code !== 0 && !wasMember) return showToast(desc)
  if (group.applyJoinOption === 'NeedPermission' && !wasMember) return showToast('已申请，请等待群主审批')
  showToast('已加入')
  onJoined()
  void openGroupConversation(group)
}
