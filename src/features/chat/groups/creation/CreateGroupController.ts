import { isSameJson } from '@/data/decodeJson'
import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'
import { openGroupConversation } from '../../routes'
import { fetchMyCreatedGroups, postCreateGroupChat } from '../groupChats'

export class CreateGroupController extends BaseController {
  name = ''
  introduction = ''
  showOnHomePage = true

  async createGroupChat() {
    const { name, introduction, showOnHomePage: isPublic } = this
    if (!name) return showToast('请输入群名称')
    if (!introduction) return showToast('请输入群介绍')
    const group = await sendUnlessThere(['group', name, introduction, isPublic], {
      send: () => postCreateGroupChat({ name, introduction, isPublic }),
      find: async (isNew) =>
        (await fetchMyCreatedGroups()).list.find(
          (own) =>
            isNew(own.createTime) &&
            isSameJson([own.name, own.introduction, own.isPublic === 1], [name, introduction, isPublic]),
        ),
    })
    markGroupChatsChanged()
    showToast('群聊创建成功')
    if (!this.page.isOpen) return
    const { isCovered } = this.page
    this.page.close()
    if (!isCovered) void openGroupConversation(group)
  }
}
