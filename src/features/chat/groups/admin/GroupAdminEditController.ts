import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { logVerbose } from '@/data/log'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import type { GroupChatMember } from '../groupChats'
import { GroupMemberListController } from '../members/GroupMemberListController'

const maxAdmins = 5

const accountsOf = (members: GroupChatMember[] | null) =>
  (members ?? []).flatMap(({ account, role }) => (role === 'Admin' && account ? [account] : []))

export class GroupAdminEditController extends GroupMemberListController {
  chosenAccounts: string[] = []

  /** Reloading the list resets the choice. */
  protected override async afterLoad(page: GroupChatMember[]) {
    const isFirst = this.items!.length <= page.length
    this.chosenAccounts = [...new Set([...(isFirst ? [] : this.chosenAccounts), ...accountsOf(page)])]
  }

  toggleAdmin({ account, role }: GroupChatMember) {
    if (!account || role === 'Owner') return
    const others = this.chosenAccounts.filter((chosen) => chosen !== account)
    if (others.length < this.chosenAccounts.length) this.chosenAccounts = others
    else if (others.length >= maxAdmins) return showToast('最多只能设置5个管理员')
    else this.chosenAccounts = [...others, account]
    logVerbose(`selectedAdmins:${this.chosenAccounts}`)
  }

  /** Stops at the first failure. The changes before it remain. */
  async saveAdmins() {
    const current = accountsOf(this.items)
    const added = this.chosenAccounts.filter((account) => !current.includes(account))
    const removed = current.filter((account) => !this.chosenAccounts.includes(account))
    for (const account of [...added, ...removed]) {
      const isAdmin = added.includes(account)
      const { code } = await chat.setMemberRole(this.groupId, account, isAdmin)
      if (code !== 0) return showToast('修改失败')
      const member = this.items?.find((member) => member.account === account)
      if (member) member.role = isAdmin ? 'Admin' : 'Member'
    }
    markGroupChatsChanged()
    this.page.close()
  }
}
