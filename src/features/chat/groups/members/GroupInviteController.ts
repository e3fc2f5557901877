import type { FollowUser } from '@/features/account/follows/followRequests'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { logVerbose } from '@/data/log'
import type { PageQuery } from '@/data/paging'
import { showToast } from '@/framework/overlays/toasts'
import { fetchFollowedUsersForChat, postBatchAddMembers } from '../groupChats'

export class GroupInviteController extends PagedListController<FollowUser> {
  protected readonly key = 'fUid'
  chosenIds: string[] = []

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
    const others = this.chosenIds.filter((chosen) => chosen !== fUid)
    this.chosenIds = others.length < this.chosenIds.length ? others : [...others, fUid]
  }

  async inviteGroupMembers() {
    const { chosenIds, groupId } = this
    if (!chosenIds.length) return showToast('请选择要邀请的成员')
    logVerbose(`params:${groupId} ${chosenIds}`)
    await postBatchAddMembers(groupId, chosenIds)
    markGroupChatsChanged()
    showToast('邀请成功')
    this.page.close()
  }
}
