import { PagedListController } from '@/framework/controllers/PagedListController'
import type { PageQuery } from '@/data/paging'
import { fetchGroupMembers, type GroupChatMember } from '../groupChats'

export const memberName = ({ nickName, account }: GroupChatMember) => nickName ?? account

/** The owner and the administrators are first. */
export abstract class GroupMemberListController extends PagedListController<GroupChatMember> {
  protected readonly key = 'account'

  get groupId() {
    return this.page.text('groupId')
  }

  protected override query() {
    return { groupId: this.groupId }
  }

  protected fetchPage(query: PageQuery) {
    return fetchGroupMembers(query)
  }
}
