import { quoted } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { sendOnce } from '@/framework/sendOnce'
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
    const group = await sendOnce<{ groupId: string | null }>({
      thing: 'group',
      content: [name, introduction, isPublic],
      send: () => postCreateGroupChat({ name, introduction, isPublic }),
      look: async () =>
        (await fetchMyCreatedGroups()).list.map((own) => ({
          content: [own.name, own.introduction, own.isPublic === 1],
          createTime: own.createTime,
          answer: own,
          says: `群聊${quoted(own.name)}刚才已经创建`,
        })),
    })
    markGroupChatsChanged()
    showToast('群聊创建成功')
    if (!this.page.isOpen) return
    this.page.close()
    void openGroupConversation(group)
  }
}
