import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { chat } from '@/platform/chat'
import { groupConversation, type LostGroup } from '@/platform/chatRecords'
import { chatPages } from '../routes'
import { forgetConversation } from '../store/chatStore'

const paths = Object.values(chatPages).map(({ path }) => path)

export async function leaveLostGroup({ groupID, isDismissed }: LostGroup) {
  const id = groupConversation(groupID)
  const showsGroup = (page: PageRoute) =>
    paths.includes(page.path) && (page.text('groupId') === groupID || page.text('conversationID') === id)
  const open = pages.routes.filter(showsGroup)
  pages.remove(open)
  markGroupChatsChanged()
  // Doesn't wait for the answer, because the user may be in the group again by then.
  if (open.length)
    void showConfirmDialog(isDismissed ? '群聊已解散' : '你已不在群聊中', { showCancel: false })
  forgetConversation(id)
  // The chat service keeps the conversations of lost groups.
  await chat.deleteConversation(id)
}
