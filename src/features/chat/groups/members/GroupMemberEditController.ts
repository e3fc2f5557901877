import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import type { GroupChatMember } from '../groupChats'
import { GroupMemberListController } from './GroupMemberListController'

export class GroupMemberEditController extends GroupMemberListController {
  chosenAccounts: string[] = []

  get isEdit() {
    return this.page.text('isEdit') !== 'false'
  }

  toggleMember({ account, role }: GroupChatMember) {
    if (!this.isEdit || !account || role === 'Owner') return
    const others = this.chosenAccounts.filter((chosen) => chosen !== account)
    this.chosenAccounts = others.length < this.chosenAccounts.length ? others : [...others, account]
  }

  async removeMembers() {
    const { chosenAccounts } = this
    if (!chosenAccounts.length) return showToast('请选择要移除的成员')
    const { code } = await chat.removeMembers(this.groupId, chosenAccounts)
    if (code === 0) this.page.close(chosenAccounts)
    else showToast('操作失败')
  }
}
