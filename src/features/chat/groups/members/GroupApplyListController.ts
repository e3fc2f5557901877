import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { showToast } from '@/framework/overlays/toasts'
import { chat } from '@/platform/chat'
import type { ChatGroupApplication } from '@/platform/chatRecords'
import { autoLoginChat } from '../../chatSession'

export class GroupApplyListController extends PagedListController<ChatGroupApplication> {
  protected readonly key = null

  protected async fetchPage() {
    await autoLoginChat()
    const { code, desc, data } = await chat.getGroupApplications()
    if (code !== 0) throw new Error(desc)
    return data ?? []
  }

  async handleApplication(application: ChatGroupApplication, accepts: boolean) {
    const { code } = accepts
      ? await chat.acceptApplication(application, '同意')
      : await chat.refuseApplication(application)
    if (code !== 0) showToast('操作失败')
    else if (accepts) markGroupChatsChanged()
    // Also after a failure: another administrator may have been faster, or only the response was lost.
    await this.refreshSilentlyFromStart()
  }
}
