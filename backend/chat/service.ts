/*
 * Turns a table of chat operations into POST routes under /chat/. Each request first passes a
 * wrapper that refuses calls without a user, then reaches its operation with the caller's id and
 * the request body as `input`. The operations check membership or role where the action needs it
 * and leave the work to the modules for talks and groups. Those checks come before any change, so
 * a refused request leaves the chat data as it was.
 */
import { Refusal, type Call, type Routes } from '../routes.ts'
import { addMembers, dismiss, removeMembers, setRole, pushApplications, tip } from './groupChanges.ts'
import {
  applicationsOf,
  checkRole,
  groupOf,
  groupsOf,
  memberOf,
  type Application,
  type Group,
} from './groups.ts'
import { replyAsNeighbour } from './neighbourReplies.ts'
import {
  conversationFor,
  conversationsFor,
  deleteConversation,
  hide,
  historyFor,
  markRead,
  stateOf,
  recall,
  addMessage,
  pushConversations,
} from './talks.ts'
import { peopleOf } from '../account/people.ts'

/**
 * Flags in customInfo are the strings '1' and '0', not booleans. getGroupAttributes returns that
 * part alone.
 */
const infoOf = (group: Group) => ({
  groupID: group.groupId,
  groupType: 'Public',
  groupName: group.name,
  faceUrl: group.faceUrl ?? '',
  introduction: group.introduction,
  notification: group.notification,
  joinOption: group.joinOption,
  memberCount: group.members.length,
  customInfo: { isPublic: group.isPublic ? '1' : '0' },
})

/**
 * Properties of `input` have the type never, which fits any parameter, so the compiler does not
 * compare the request body with what an operation expects.
 */
type Operation = (call: Call & { userId: string; input: Record<string, never> }) => unknown

/**
 * Translates the client's names for group settings into the field names of Group: groupName
 * becomes name, the others stay the same.
 */
const changeableKeys = {
  groupName: 'name',
  introduction: 'introduction',
  notification: 'notification',
  joinOption: 'joinOption',
}

const operations: Record<string, Operation> = {
  // Does nothing itself; the answer only shows that the wrapper below found a user for the call.
  login: () => null,
  getConversationList: ({ world, userId }) => conversationsFor(world, userId),
  getConversation: ({ world, userId, input }) => conversationFor(world, userId, input.conversationID),
  deleteConversation: ({ world, userId, input }) => deleteConversation(world, userId, input.conversationID),
  // `before` is the cursor that the previous page returned; without it the newest page is read.
  getHistory: ({ world, userId, input }) => historyFor(world, userId, input.conversationID, input.before),
  markRead: ({ world, userId, input }) => markRead(world, userId, input.conversationID),
  send({ world, userId, input }) {
    const { id, conversationID, content }: { id: string; conversationID: string; content: never } =
      input as never
    // Message ids come from the client and addMessage treats a known id as a repeated attempt. The
    // prefix keeps one user's ids apart from those of others in the same talk.
    if (!id.startsWith(`${userId}-`)) throw new Refusal(20002, '消息不是你发的')
    // Membership is looked up again for each group message, because a client may still show a
    // group that the user has left. Private chats have no such check.
    if (conversationID.startsWith('group_')) {
      const group = groupsOf(world).get(conversationID.slice('group_'.length))
      if (!group || !memberOf(group, userId)) throw new Refusal(10007, '你已不在群聊中，无法发送消息')
    }
    // The sender is the caller's id and not a value from the body. The message must be stored
    // before the neighbour answers, so that the answer comes after it.
    const sent = addMessage(world, userId, conversationID, { id, sender: userId, content })
    replyAsNeighbour(world, userId, conversationID)
    return sent
  },
  recallMessage: ({ world, userId, input }) => recall(world, userId, input.conversationID, input.id),
  deleteMessage: ({ world, userId, input }) => hide(world, userId, input.conversationID, input.id),

  getGroupInfo: ({ world, input }) => infoOf(groupOf(world, input.groupID)),
  getGroupAttributes: ({ world, input }) => infoOf(groupOf(world, input.groupID)).customInfo,
  setGroupInfo({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    checkRole(group, userId, 'Owner', 'Admin')
    const changes = Object.entries(input.changes as object).map(([key, value]) => {
      return [changeableKeys[key as keyof typeof changeableKeys], value]
    })
    const changed: Partial<Group> = Object.fromEntries(changes)
    // Runs before the assignment, so a request with an empty name changes none of the other
    // settings either. A request without a name passes, as the value is then undefined.
    if (changed.name === '') throw new Refusal(10004, '群名称不能为空')
    Object.assign(group, changed)
    const { name, notification } = changed
    // Members get a notice only for a new name or a non-empty notification. A changed introduction
    // or join option is saved without one.
    if (name || notification) tip(world, group, userId, 'changed', [], { name, notification })
  },
  setMemberRole({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    checkRole(group, userId, 'Owner')
    setRole(world, group, userId, input.account, input.isAdmin)
  },
  removeMembers({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    checkRole(group, userId, 'Owner', 'Admin')
    removeMembers(world, group, userId, input.accounts)
  },
  getGroupApplications: ({ world, userId }) =>
    applicationsOf(world)
      .filter(({ groupID }) => {
        // Applications stay in one list for all groups, so this keeps those of groups that exist
        // and in which the caller is Owner or Admin.
        const group = groupsOf(world).get(groupID)
        return group && ['Owner', 'Admin'].includes(memberOf(group, userId)?.role ?? '')
      })
      .map((application) => {
        const person = peopleOf(world).get(application.fromUser)
        return {
          ...application,
          fromUserNickName: person?.nickName ?? '',
          fromUserFaceUrl: person?.avatarUrl ?? '',
          native: application,
        }
      }),
  handleApplication({ world, userId, input }) {
    // `native` is the plain application that getGroupApplications attached, sent back by the
    // client. It only serves to find the stored one, which is the object that gets changed.
    const { groupID, fromUser } = input.native as Application
    const group = groupOf(world, groupID)
    checkRole(group, userId, 'Owner', 'Admin')
    // Only an undecided application matches. When two admins decide on the same one, the second
    // gets the refusal below.
    const application = applicationsOf(world).find(
      (known) => known.groupID === groupID && known.fromUser === fromUser && !known.handleStatus,
    )
    if (!application) throw new Refusal(10037, '该申请已被处理')
    Object.assign(application, { handleStatus: 1, handleResult: input.accepts ? 1 : 0 })
    // The applicant is passed both as the acting user and as the new member, just as when someone
    // joins an open group directly.
    if (input.accepts) addMembers(world, group, fromUser, [fromUser])
    pushApplications(world, group)
  },
  joinGroup({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    if (memberOf(group, userId)) throw new Refusal(10013, '你已在群聊中')
    // Join option 0 refuses, 2 adds the user at once, and other values file an application for the
    // admins.
    if (group.joinOption === 0) throw new Refusal(10007, '该群禁止加入')
    if (group.joinOption === 2) return addMembers(world, group, userId, [userId])
    const applications = applicationsOf(world)
    const isWaiting = applications.some(
      ({ groupID, fromUser, handleStatus }) =>
        groupID === group.groupId && fromUser === userId && !handleStatus,
    )
    // A second request while one is undecided ends quietly, so a user has at most one open
    // application per group. A decided one does not stop a new attempt.
    if (isWaiting) return
    applications.unshift({ groupID: group.groupId, fromUser: userId, handleStatus: 0, handleResult: 0 })
    pushApplications(world, group)
  },
  quitGroup({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    // The owner is refused here, so quitting cannot leave the group without one.
    if (memberOf(group, userId)?.role === 'Owner') throw new Refusal(10009, '群主不能退出群聊')
    removeMembers(world, group, userId, [userId])
  },
  dismissGroup({ world, userId, input }) {
    const group = groupOf(world, input.groupID)
    checkRole(group, userId, 'Owner')
    dismiss(world, group)
  },
  setReceiveOption({ world, userId, input }) {
    // stateOf returns the stored object, so the assignment is kept. All ids are updated first and
    // the list is pushed once.
    for (const id of input.ids as string[]) stateOf(world, userId, id).recvOpt = input.option
    pushConversations(world, [userId])
  },
}

/** The token of these requests is the user's chat signature. */
export const serviceRoutes: Routes = Object.fromEntries(
  Object.entries(operations).map(([name, operation]) => [
    `POST /chat/${name}`,
    (call) => {
      // The operations rely on this check, because they use userId without testing it. `login`
      // becomes POST /chat/login, and a new entry in the table gets its route the same way.
      if (!call.user) throw new Refusal(70001, 'invalid signature')
      return operation({ ...call, userId: call.user.userId, input: call.body })
    },
  ]),
)
