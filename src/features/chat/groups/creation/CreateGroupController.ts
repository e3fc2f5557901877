import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { Delivery } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import { openGroupConversation } from '../../routes'
import { fetchMyCreatedGroups, postCreateGroupChat } from '../groupChats'

export class CreateGroupController extends BaseController {
  name = ''
  introduction = ''
  showOnHomePage = true
  private readonly delivery = new Delivery()

  async createGroupChat() {
    const { name, introduction, showOnHomePage: isPublic } = this
    if (!name) return showToast('请输入群名称')
    if (!introduction) return showToast('请输入群介绍')
    const group = await this.delivery.once(
      () => postCreateGroupChat({ name, introduction, isPublic }),
      () => this.findCreated(),
    )
    markGroupChatsChanged()
    showToast('群聊创建成功')
    if (!this.page.isOpen) return
    this.page.close()
    void openGroupConversation(group)
  }

  /** The group of an earlier try whose answer was lost. */
  private async findCreated() {
    const { list } = await fetchMyCreatedGroups()
    return list.find(({ name, introduction }) => name === this.name && introduction === this.introduction)
  }
}
