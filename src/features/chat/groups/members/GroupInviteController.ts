import type { FollowUser } from '@/features/account/follows/followRequests'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { logVerbose } from '@/data/log'
import type { PageQuery } from '@/data/paging'
import { showToast } from '@/framework/overlays/toasts'
import { fetchFollowedUsersForChat, postBatchAddMembers } from '../groupChats'

/** Whom the user can bring into a group: those who follow back. */
export class GroupInviteController extends PagedListController<FollowUser> {
  protected readonly key = 'fUid'
  /** By their ids. */
  chosen: string[] = []

  private get groupId() {
    return this.page.text('groupId')
  }

  protected override query() {
    return { groupId: this.groupId }
  }

  protected fetchPage(query: PageQuery) {
    return fetchFollowedUsersForChat(query)
  }

  toggleFriend({ fUid, isInGroup }: FollowUser) {
    if (!fUid || isInGroup) return
    const others = this.chosen.filter((chosen) => chosen !== fUid)
    this.chosen = others.length < this.chosen.length ? others : [...others, fUid]
  }

  async inviteGroupMembers() {
    const { chosen, groupId } = this
    if (!chosen.length) return showToast('请选择要邀请的成员')
    logVerbose(`params:${groupId} ${chosen}`)
    await postBatchAddMembers(groupId, chosen)
    markGroupChatsChanged()
    showToast('邀请成功')
    this.page.close()
  }
}
