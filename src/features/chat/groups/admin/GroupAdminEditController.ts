import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { logVerbose } from '@/data/log'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import type { GroupChatMember } from '../groupChats'
import { GroupMemberListController } from '../members/GroupMemberListController'

const mostAdmins = 5

const accountsOf = (members: GroupChatMember[] | null) =>
  (members ?? []).flatMap(({ account, role }) => (role === 'Admin' && account ? [account] : []))

/** Who helps the owner to manage a group. */
export class GroupAdminEditController extends GroupMemberListController {
  /** The accounts that are ticked, at first those who are administrators. */
  chosen: string[] = []

  protected override async afterLoad(page: GroupChatMember[]) {
    const isFirst = this.items!.length <= page.length
    this.selectGroupAdmins(page, isFirst)
  }

  /** A further page adds its administrators; a fresh start drops what was ticked. */
  private selectGroupAdmins(page: GroupChatMember[], isFirst: boolean) {
    this.chosen = [...new Set([...(isFirst ? [] : this.chosen), ...accountsOf(page)])]
  }

  toggleAdmin({ account, role }: GroupChatMember) {
    if (!account || role === 'Owner') return
    const others = this.chosen.filter((chosen) => chosen !== account)
    if (others.length < this.chosen.length) this.chosen = others
    else if (others.length >= mostAdmins) return showToast('最多只能设置5个管理员')
    else this.chosen = [...others, account]
    logVerbose(`selectedAdmins:${this.chosen}`)
  }

  /** One change after the other. What has been changed stays so when a later change is refused. */
  async saveAdmins() {
    const current = accountsOf(this.items)
    const added = this.chosen.filter((account) => !current.includes(account))
    const removed = current.filter((account) => !this.chosen.includes(account))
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
