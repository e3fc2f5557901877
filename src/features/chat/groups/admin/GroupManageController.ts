import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { logVerbose } from '@/data/log'
import { chat } from '@/platform/chat'
import { fetchGroupInfo, setGroupPublic } from '../groupChats'
import { GroupInfoController } from '../GroupInfoController'

/** Indexed by `joinOption`. */
const joinOptionLabels = ['禁止加入', '需要发送进群申请', '允许任何人加群']

export class GroupManageController extends GroupInfoController {
  isPublic = false

  get joinOptionLabel() {
    return joinOptionLabels[this.groupInfo?.joinOption ?? 0] ?? ''
  }

  /** `isPublic` is in the group's attributes, in its custom fields, or only on the platform. */
  protected override async load() {
    await super.load()
    const { code, data } = await chat.getGroupAttributes(this.groupId)
    if (code === 0) logVerbose(`getGroupAttributes(${this.groupId}):${JSON.stringify(data)}`)
    const flag = data?.isPublic ?? this.groupInfo?.customInfo.isPublic
    const fetchFromPlatform = () => this.askNewest('isPublic', () => fetchGroupInfo(this.groupId))
    this.isPublic = flag ? flag === '1' : (await fetchFromPlatform()).isPublic === 1
  }

  async setJoinOption() {
    const chosen = await showOptionSheet(joinOptionLabels.slice(1).map((label) => ({ label })))
    if (chosen) await this.change({ joinOption: joinOptionLabels.indexOf(chosen.label) })
  }

  async togglePublic(isPublic: boolean) {
    await setGroupPublic(this.groupId, isPublic)
    markGroupChatsChanged()
    this.isPublic = isPublic
  }
}
