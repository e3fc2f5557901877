import type { Marker } from '@/framework/controllers/dataChanged'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { logVerbose } from '@/data/log'
import { readStoredImUserId } from '@/data/storedKeys'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import { groupConversation, isNoGroup, ReceiveOption } from '@/platform/chatRecords'
import { autoLoginChat } from '../chatSession'
import { fetchGroupInfo, fetchGroupMembers, type GroupChatMember } from '../groups/groupChats'
import { GroupInfoController } from '../groups/GroupInfoController'
import { leaveLostGroup } from '../groups/leaveLostGroup'
import { leaveConversation, openGroupMembers } from '../routes'
import { deleteConversation } from '../store/chatStore'
import { setGroupDoNotDisturb } from './doNotDisturb'

export class GroupSettingController extends GroupInfoController {
  isOwner = false
  isAdmin = false
  doNotDisturb = false
  /** The first six, which include the owner and all administrators. */
  members: GroupChatMember[] = []
  memberCount = 0

  get canManage() {
    return this.isOwner || this.isAdmin
  }

  protected override watches(): Marker[] {
    return ['groupChats']
  }

  /** Waits for all parts, because the page's layout depends on the user's role. */
  protected override async load() {
    const parts = loadParts([this.loadRole(), this.loadDoNotDisturb(), this.loadMemberCount()])
    await Promise.all([super.load(), parts])
    this.memberCount ||= this.groupInfo!.memberCount
  }

  private async loadRole() {
    const query = { currentPage: 1, numPerPage: 6, query: { groupId: this.groupId } }
    this.members = (await fetchGroupMembers(query)).list
    const own = this.members.find(({ account }) => account === readStoredImUserId())
    this.isOwner = own?.role === 'Owner'
    this.isAdmin = own?.role === 'Admin'
    logVerbose(`isAdmin:${this.isAdmin}`)
  }

  private async loadDoNotDisturb() {
    await autoLoginChat()
    const { code, data } = await chat.getConversation(groupConversation(this.groupId))
    if (code === 0 && data) this.doNotDisturb = data.recvOpt !== ReceiveOption.normal
  }

  /** The chat service's number can be outdated. */
  private async loadMemberCount() {
    this.memberCount = (await fetchGroupInfo(this.groupId)).memberNum ?? 0
  }

  async toggleDoNotDisturb(isOn: boolean) {
    const option = isOn ? ReceiveOption.quiet : ReceiveOption.normal
    const { code } = await chat.setGroupReceiveOption(this.groupId, option)
    if (code !== 0) return showToast('修改失败')
    this.doNotDisturb = isOn
    setGroupDoNotDisturb(isOn, this.groupId).catch(reportError)
  }

  async openMemberManagement() {
    const removed = await openGroupMembers(this.groupId, this.canManage)
    if (!Array.isArray(removed) || !removed.length) return
    this.members = this.members.filter(({ account }) => !removed.includes(account))
    this.memberCount -= removed.length
  }

  async quitOrDismiss() {
    const [title, message, confirmText] = this.isOwner
      ? ['解散群聊', '解散后，所有成员将被移出群聊', '解散']
      : ['退出群聊', '退出后，将不再接收此群聊消息', '退出']
    if (!(await showConfirmDialog(title, { message, confirmText }))) return
    const { code } = await (this.isOwner ? chat.dismissGroup(this.groupId) : chat.quitGroup(this.groupId))
    if (isNoGroup(code)) return leaveLostGroup({ groupID: this.groupId, isDismissed: true })
    if (code !== 0) return showToast('退出失败')
    markGroupChatsChanged()
    showToast('退出成功')
    leaveConversation(groupConversation(this.groupId), this.page)
    // The chat service keeps the conversations of left groups.
    await deleteConversation(groupConversation(this.groupId))
  }
}
