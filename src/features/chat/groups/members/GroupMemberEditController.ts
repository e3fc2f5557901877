import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import type { GroupChatMember } from '../groupChats'
import { GroupMemberListController } from './GroupMemberListController'

/** Who is in a group; whoever manages it can remove some. */
export class GroupMemberEditController extends GroupMemberListController {
  /** By their accounts. */
  chosen: string[] = []

  get isEdit() {
    return this.page.text('isEdit') !== 'false'
  }

  toggleMember({ account, role }: GroupChatMember) {
    if (!this.isEdit || !account || role === 'Owner') return
    const others = this.chosen.filter((chosen) => chosen !== account)
    this.chosen = others.length < this.chosen.length ? others : [...others, account]
  }

  /** Gives the accounts to the page that has asked. */
  async removeMembers() {
    const { chosen } = this
    if (!chosen.length) return showToast('请选择要移除的成员')
    const { code } = await chat.removeMembers(this.groupId, chosen)
    if (code === 0) this.page.close(chosen)
    else showToast('操作失败')
  }
}
