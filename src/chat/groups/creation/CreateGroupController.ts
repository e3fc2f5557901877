/*
 * Holds the input for a new group and submits it once both texts are filled in. After the server
 * has created the group, group chats are marked as changed and the page gives way to the new
 * conversation.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { showToast } from '@/net/overlay'
import { openGroupConversation } from '../../routes'
import { postCreateGroupChat } from '../groupChats'

export class CreateGroupController extends BaseController {
  name = ''
  introduction = ''
  showOnHomePage = true

  async createGroupChat() {
    const { name, introduction, showOnHomePage: isPublic } = this
    if (!name) return showToast('请输入群名称')
    if (!introduction) return showToast('请输入群介绍')
    const group = await postCreateGroupChat({ name, introduction, isPublic })
    markGroupChatsChanged()
    showToast('群聊创建成功')
    // The user may have left during the request; then no conversation opens over another page.
    if (!this.page.isOpen) return
    this.page.close()
    void openGroupConversation(group)
  }
}
