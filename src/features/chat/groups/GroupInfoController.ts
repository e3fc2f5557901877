import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { showToast } from '@/net/overlay'
import { chat } from '@/platform/chat'
import { isNoGroup, type ChatGroupChanges, type ChatGroupInfo } from '@/platform/chatRecords'
import { autoLoginChat } from '../chatSession'
import { leaveLostGroup } from './leaveLostGroup'

/** The state of a page about one group, as the chat service describes it. */
export abstract class GroupInfoController extends BaseController {
  groupInfo: ChatGroupInfo | null = null

  get groupId() {
    return this.page.text('groupId')
  }

  protected override async load() {
    await autoLoginChat()
    const { code, desc, data } = await chat.getGroupInfo(this.groupId)
    if (isNoGroup(code)) void leaveLostGroup({ groupID: this.groupId, isDismissed: true })
    if (code !== 0 || !data) throw new Error(desc)
    this.groupInfo = data
  }

  /** Changes what is given and nothing else; tells whether the service has taken it. */
  protected async change(changes: ChatGroupChanges) {
    const { code } = await chat.setGroupInfo(this.groupId, changes)
    if (code !== 0) showToast('修改失败')
    else if (this.groupInfo) this.groupInfo = { ...this.groupInfo, ...changes }
    return code === 0
  }

  /** The same for a page that has then done its work. */
  protected async save(changes: ChatGroupChanges) {
    if (!(await this.change(changes))) return
    markGroupChatsChanged()
    this.page.close(true)
  }
}
