import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import { isNoGroup, isOffline, type ChatGroupChanges, type ChatGroupInfo } from '@/platform/chatRecords'
import { autoLoginChat } from '../chatSession'
import { leaveLostGroup } from './leaveLostGroup'

/** In bytes. The chat service accepts all texts of this length. A Chinese character has three bytes. */
const safeLengths = [
  ['groupName', '群名称', 30],
  ['introduction', '群介绍', 120],
  ['notification', '群公告', 150],
] as const

function failureText(changes: ChatGroupChanges) {
  const bytesOf = (text = '') => new TextEncoder().encode(text).length
  const tooLong = safeLengths.find(([key, , length]) => bytesOf(changes[key]) > length)
  return tooLong ? `修改失败，${tooLong[1]}可能过长` : '修改失败'
}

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

  protected async change(changes: ChatGroupChanges) {
    const { code } = await chat.setGroupInfo(this.groupId, changes)
    if (code !== 0) showToast(isOffline(code) ? '修改失败' : failureText(changes))
    else if (this.groupInfo) this.groupInfo = { ...this.groupInfo, ...changes }
    return code === 0
  }

  /** Also closes the page. */
  protected async save(changes: ChatGroupChanges) {
    if (!(await this.change(changes))) return
    markGroupChatsChanged()
    this.page.close(true)
  }
}
