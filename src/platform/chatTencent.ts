import TencentCloudChat, { type Conversation, type Message } from '@tencentcloud/chat'
import TIMUploadPlugin from 'tim-upload-plugin'
import { emitChat, isConnected, type ChatClient } from './chat'
import { alreadyMember, type ChatResult, type ChatMessage } from './chatRecords'
import { isCatchingUp, reportConnection } from './chatTencentConnection'
import { errorText, noNetwork, sendError } from './chatTencentErrors'
import {
  applicationOf,
  conversationOf,
  groupInfoOf,
  toSdkId,
  joinOptions,
  lostGroupOf,
  messageOf,
  receiveOptions,
} from './chatTencentRecords'
import { files } from './files'

type Sdk = ReturnType<typeof TencentCloudChat.create>
const { EVENT, TYPES } = TencentCloudChat

let sdk: Sdk
/** The SDK's records of unsent messages, by our ids. It can only resend these. */
const unsent = new Map<string, Message>()

/** Until this ends, the SDK returns the previous user's chats and takes any login for a repeated one. */
let loggingOut: Promise<ChatResult> | undefined

async function resultOf<T>(call: () => Promise<T>): Promise<ChatResult<T>> {
  try {
    return { code: 0, desc: '', data: await call() }
  } catch (error) {
    const { code = -1, message = '' } = error as { code?: number; message?: string }
    return { code, desc: errorText(code, message) }
  }
}

const loginTime = 15_000
const alreadyDeleted = 2500
/** The SDK allows 20 requests for histories within a second. */
const tooManyRequests = 2996

/** Without a network the SDK retries forever, and its promise stays pending. */
const withTimeout = <T>(work: Promise<T>) =>
  Promise.race([work, new Promise<never>((_, reject) => setTimeout(reject, loginTime, noNetwork))])

/** After a login the SDK rejects most operations until it is ready. */
const ready = () =>
  new Promise<void>((resolve) => (sdk.isReady() ? resolve() : sdk.on(EVENT.SDK_READY, () => resolve())))

const convert = (conversation: Conversation) => conversationOf(conversation, String(sdk.getLoginUser()))
/** Without those that have no messages. The SDK adds one as soon as the user opens a chat. */
const conversations = (found: Conversation[]) =>
  found
    .filter(({ type }) => type === TYPES.CONV_C2C || type === TYPES.CONV_GROUP)
    .map(convert)
    .filter(({ lastMessage }) => lastMessage)

/** The service sends notices, for example of an application, in a system conversation. */
const isChatMessage = ({ conversationType }: Message) => conversationType !== TYPES.CONV_SYSTEM

function listen() {
  const on = <T>(event: string, handler: (data: T) => void) =>
    sdk.on(event, ({ data }: { data: T }) => handler(data))
  on<{ type: string }>(EVENT.KICKED_OUT, ({ type }) =>
    emitChat(type === TYPES.KICKED_OUT_USERSIG_EXPIRED ? 'signatureExpired' : 'kickedOffline'),
  )
  on<Conversation[]>(EVENT.CONVERSATION_LIST_UPDATED, (list) =>
    emitChat('conversations', conversations(list)),
  )
  on<Message[]>(EVENT.MESSAGE_RECEIVED, (list) => {
    emitChat('messages', list.filter(isChatMessage).map(messageOf))
    const notices = list.filter((message) => !isChatMessage(message))
    if (notices.length) emitChat('applications')
    for (const notice of notices) {
      const lost = lostGroupOf(notice, String(sdk.getLoginUser()))
      if (lost) emitChat('groupLost', lost)
    }
  })
  // The SDK also marks earlier unsent messages as read.
  const isSent = ({ status }: Message) => status === 'success'
  for (const event of [EVENT.MESSAGE_READ_BY_PEER, EVENT.MESSAGE_MODIFIED])
    on<Message[]>(event, (list) =>
      emitChat('changedMessages', list.filter(isChatMessage).filter(isSent).map(messageOf)),
    )
  // For older messages, the event contains little more than the id.
  on<Message[]>(EVENT.MESSAGE_REVOKED, (list) => {
    const recalled = list.flatMap(({ ID }) => sdk.findMessage(ID) ?? [])
    emitChat(
      'changedMessages',
      recalled.map((message) => ({ ...messageOf(message), isRecalled: true })),
    )
  })
}

/** The SDK stores the user's conversations, with their last messages, in the local storage. */
function forgetStored() {
  for (const key of Object.keys(localStorage)) if (key.startsWith('TIM_')) localStorage.removeItem(key)
}

/** The SDK reads the duration of a sound or video from the file object. */
const fileAt = (path: string, duration = 0) =>
  Object.assign(files.read(path), { duration, tempFilePath: files.addressOf(path) })

function nativeOf({ id, conversationID, content }: ChatMessage, onProgress?: (fraction: number) => void) {
  const isGroup = conversationID.startsWith('group_')
  const make = (payload: object) => ({
    to: conversationID.replace(/^(c2c|group)_/, ''),
    conversationType: isGroup ? TYPES.CONV_GROUP : TYPES.CONV_C2C,
    payload,
    cloudCustomData: JSON.stringify({ id }),
    onProgress,
  })
  switch (content.kind) {
    case 'text':
      return sdk.createTextMessage(make({ text: content.text }))
    case 'sticker':
      return sdk.createFaceMessage(make({ index: content.set, data: content.name }))
    case 'picture':
      return sdk.createImageMessage(make({ file: fileAt(content.address) }))
    case 'voice':
      return sdk.createAudioMessage(make({ file: fileAt(content.address, content.seconds * 1000) }))
    case 'video': {
      const file = fileAt(content.address, content.seconds)
      // The SDK rejects other videos, such as the WebM files that older web views record.
      const isVideo = /^video\/(mp4|quicktime)$/.test(file.type)
      return isVideo ? sdk.createVideoMessage(make({ file })) : sdk.createFileMessage(make({ file }))
    }
    case 'file':
      return sdk.createFileMessage(make({ file: fileAt(content.address) }))
    default:
      throw new Error(`nobody sends a message of the kind ${content.kind}`)
  }
}

/** Profiles only add the applicants' pictures, so a failed request is ignored. */
async function applicantsOf(applications: Record<string, string>[]) {
  if (!applications.length) return []
  const userIDList = [...new Set(applications.map(({ applicant }) => applicant))]
  return (await resultOf(() => sdk.getUserProfile({ userIDList }))).data?.data ?? []
}

export const tencentChat: ChatClient = {
  async setUp(SDKAppID) {
    // Otherwise the SDK holds events back for a second. The types lack this option.
    const options = { SDKAppID, eventThrottling: false }
    sdk = TencentCloudChat.create(options)
    sdk.setLogLevel(4)
    sdk.registerPlugin({ 'tim-upload-plugin': TIMUploadPlugin })
    listen()
    reportConnection(sdk)
    return true
  },
  login: (userID, userSig) =>
    resultOf(async () => {
      await loggingOut
      await withTimeout(sdk.login({ userID, userSig }).then(ready))
    }),
  logout() {
    // The SDK asks this once a file is uploaded. Otherwise it would send the file as the next user.
    for (const message of unsent.values()) Object.assign(message, { isSendable: () => false })
    unsent.clear()
    forgetStored()
    // The SDK stores its data once more while it signs out.
    return (loggingOut = resultOf(async () => void (await sdk?.logout())).finally(forgetStored))
  },
  getLoggedInUser: async () => String(sdk?.getLoginUser() ?? ''),

  getConversationList: () =>
    resultOf(async () => {
      await loggingOut
      return conversations((await sdk.getConversationList()).data.conversationList)
    }),
  getConversation: (id) =>
    resultOf(async () => convert((await sdk.getConversationProfile(toSdkId(id))).data.conversation)),
  async deleteConversation(id) {
    const result = await resultOf(() => sdk.deleteConversation(toSdkId(id)))
    return result.code === alreadyDeleted ? { code: 0, desc: '' } : result
  },
  getHistory: (conversationID, before) =>
    resultOf(async () => {
      const id = toSdkId(conversationID)
      // The SDK reports reads and recalls only of messages in its memory. This fills it, but its result can have gaps.
      // It comes first, because the SDK doesn't report a new message that it has already loaded. For the same reason, missed
      // messages must be counted before: the SDK marks a conversation as read only if it knows of unread messages.
      if (!before && isConnected && !isCatchingUp) sdk.getMessageList({ conversationID: id }).catch(() => {})
      const position = before ? Number(before) : undefined
      const request = () =>
        sdk.getMessageListHopping({ conversationID: id, sequence: position, time: position })
      const { data } = await request().catch(async (error) => {
        if (error.code !== tooManyRequests) throw error
        await new Promise((resolve) => setTimeout(resolve, 1000))
        return request()
      })
      return {
        // Right after a login, the SDK marks only the messages in its memory as read.
        messages: data.messageList.map((message: Message) => ({
          ...messageOf(message),
          isRead: message.isPeerRead || !!sdk.findMessage(message.ID)?.isPeerRead,
        })),
        before: data.isCompleted ? null : String(data.nextMessageSeq ?? data.nextMessageTime),
      }
    }),
  markRead: (conversationID) =>
    resultOf(() => sdk.setMessageRead({ conversationID: toSdkId(conversationID) })),

  send: (message, onProgress) =>
    resultOf(async () => {
      // Otherwise, messages that wait for the SDK's timeout are overtaken by later ones.
      if (!sdk.isReady() || !isConnected) throw noNetwork
      const known = unsent.get(message.id)
      const sent = known ?? nativeOf(message, onProgress)
      unsent.set(message.id, sent)
      const { data } = await (known ? sdk.resendMessage(known) : sdk.sendMessage(sent)).catch((error) => {
        throw sendError(error, sent)
      })
      unsent.delete(message.id)
      // The other user may have read a later message meanwhile.
      data.message.isPeerRead = false
      return messageOf(data.message)
    }),
  recallMessage: ({ native }) => resultOf(() => sdk.revokeMessage(native as Message)),
  deleteMessage: ({ native, conversationID }) =>
    resultOf(async () => {
      // Without other messages in its memory, the SDK takes the conversation for an empty one.
      if (isCatchingUp) await sdk.getMessageList({ conversationID: toSdkId(conversationID) })
      await sdk.deleteMessage([native as Message])
    }),

  getGroupInfo: (groupID) =>
    resultOf(async () => groupInfoOf((await sdk.getGroupProfile({ groupID })).data.group)),
  setGroupInfo: (groupID, { groupName: name, joinOption, ...changes }) =>
    resultOf(() =>
      sdk.updateGroupProfile({
        groupID,
        ...changes,
        ...(name !== undefined && { name }),
        ...(joinOption !== undefined && { joinOption: joinOptions[joinOption] as never }),
      }),
    ),
  getGroupAttributes: (groupID) =>
    resultOf(async () => (await sdk.getGroupAttributes({ groupID, keyList: [] })).data.groupAttributes),
  setMemberRole: (groupID, userID, isAdmin) =>
    resultOf(() =>
      sdk.setGroupMemberRole({
        groupID,
        userID,
        role: isAdmin ? TYPES.GRP_MBR_ROLE_ADMIN : TYPES.GRP_MBR_ROLE_MEMBER,
      }),
    ),
  removeMembers: (groupID, userIDList) => resultOf(() => sdk.deleteGroupMember({ groupID, userIDList })),
  getGroupApplications: () =>
    resultOf(async () => {
      const applications: Record<string, string>[] = (await sdk.getGroupApplicationList()).data
        .applicationList
      const profiles = await applicantsOf(applications)
      return applications.map((application) => applicationOf(application, profiles))
    }),
  acceptApplication: ({ native: application }, handleMessage) =>
    resultOf(() => sdk.handleGroupApplication({ handleAction: 'Agree', handleMessage, application })),
  refuseApplication: ({ native: application }) =>
    resultOf(() => sdk.handleGroupApplication({ handleAction: 'Reject', application })),
  joinGroup: (groupID) =>
    resultOf(async () => {
      const { status } = (await sdk.joinGroup({ groupID, applyMessage: '' })).data
      // The SDK reports success to members, too.
      if (status === TYPES.JOIN_STATUS_ALREADY_IN_GROUP) throw { code: alreadyMember, message: '' }
    }),
  quitGroup: (groupID) => resultOf(() => sdk.quitGroup(groupID)),
  dismissGroup: (groupID) => resultOf(() => sdk.dismissGroup(groupID)),
  setGroupReceiveOption: (groupID, option) =>
    resultOf(() => sdk.setMessageRemindType({ groupID, messageRemindType: receiveOptions[option] })),
  setUserReceiveOption: (userIDList, option) =>
    resultOf(() => sdk.setMessageRemindType({ userIDList, messageRemindType: receiveOptions[option] })),
}
