import TencentCloudChat, { type Conversation, type Group, type Message } from '@tencentcloud/chat'
import {
  type ChatContent,
  type ChatConversation,
  type ChatGroupApplication,
  type ChatGroupInfo,
  type ChatMessage,
  type GroupTip,
  type LostGroup,
} from './chatRecords'

const { TYPES } = TencentCloudChat

/** Conversation ids start with "c2c_" or "group_" in the app, and with "C2C" or "GROUP" in the SDK. */
export const toSdkId = (id: string) => id.replace(/^c2c_/, 'C2C').replace(/^group_/, 'GROUP')
export const toAppId = (id: string) => id.replace(/^C2C/, 'c2c_').replace(/^GROUP/, 'group_')

/** Indexed by `ChatGroupInfo.joinOption`. */
export const joinOptions = [
  TYPES.JOIN_OPTIONS_DISABLE_APPLY,
  TYPES.JOIN_OPTIONS_NEED_PERMISSION,
  TYPES.JOIN_OPTIONS_FREE_ACCESS,
]

/** Indexed by `ChatConversation.recvOpt`. */
export const receiveOptions = [
  TYPES.MSG_REMIND_ACPT_AND_NOTE,
  TYPES.MSG_REMIND_DISCARD,
  TYPES.MSG_REMIND_ACPT_NOT_NOTE,
  TYPES.NOT_RECEIVE_OFFLINE_PUSH_EXCEPT_AT,
  TYPES.NOT_RECEIVE_MSG_EXCEPT_AT,
]

/* eslint-disable @typescript-eslint/no-explicit-any -- The SDK has no types for payloads. */

/** Values of `operationType`, which the SDK doesn't export. */
const [removedFromGroup, groupDismissed] = [4, 5]

const tipEvents: Record<number, GroupTip['event']> = {
  [TYPES.GRP_TIP_MBR_JOIN]: 'joined',
  [TYPES.GRP_TIP_MBR_QUIT]: 'left',
  [TYPES.GRP_TIP_MBR_KICKED_OUT]: 'removed',
  [TYPES.GRP_TIP_MBR_SET_ADMIN]: 'madeAdmin',
  [TYPES.GRP_TIP_MBR_CANCELED_ADMIN]: 'unmadeAdmin',
  [TYPES.GRP_TIP_GRP_PROFILE_UPDATED]: 'changed',
}

function tip(payload: any): GroupTip {
  const {
    operationType,
    operatorID,
    operatorInfo,
    memberList,
    userIDList = [],
    newGroupProfile = {},
  } = payload
  const named = (memberList ?? []).map((member: any) => member.nick || member.userID)
  return {
    kind: 'tip',
    event: tipEvents[operationType] ?? 'other',
    operator: operatorInfo?.nick || operatorID || '',
    members: named.length ? named : userIDList,
    name: newGroupProfile.groupName ?? newGroupProfile.name,
    notification: newGroupProfile.notification,
  }
}

const picture = ({ imageInfoArray: [original] }: any): ChatContent => ({
  kind: 'picture',
  address: original?.imageUrl || original?.url || '',
  width: original?.width ?? 0,
  height: original?.height ?? 0,
})

const contents: Record<string, (payload: any) => ChatContent> = {
  [TYPES.MSG_TEXT]: ({ text }) => ({ kind: 'text', text }),
  [TYPES.MSG_IMAGE]: picture,
  [TYPES.MSG_AUDIO]: ({ remoteAudioUrl, url, second }) => ({
    kind: 'voice',
    address: remoteAudioUrl || url,
    seconds: second,
  }),
  [TYPES.MSG_VIDEO]: (video) => ({
    kind: 'video',
    address: video.remoteVideoUrl || video.videoUrl,
    cover: video.snapshotUrl || video.thumbUrl || '',
    width: video.snapshotWidth ?? 0,
    height: video.snapshotHeight ?? 0,
    seconds: video.videoSecond,
  }),
  [TYPES.MSG_FILE]: ({ fileUrl, fileName, fileSize }) => ({
    kind: 'file',
    address: fileUrl,
    fileName,
    size: fileSize,
  }),
  [TYPES.MSG_FACE]: ({ index, data }) => ({ kind: 'sticker', set: index, name: data }),
  [TYPES.MSG_CUSTOM]: ({ data, extension }) => ({ kind: 'custom', data, extension }),
  [TYPES.MSG_LOCATION]: ({ description }) => ({ kind: 'location', description }),
  [TYPES.MSG_MERGER]: ({ title }) => ({ kind: 'merged', title }),
  [TYPES.MSG_GRP_TIP]: tip,
}
const contentOf = (type: string, payload: any): ChatContent =>
  (payload && contents[type]?.(payload)) || { kind: 'unknown' }

/** Set by the sender's app. It must start with the sender's account, so that nobody can reuse another id. */
function idOf({ ID, from, cloudCustomData }: Message) {
  try {
    const { id } = JSON.parse(cloudCustomData)
    return typeof id === 'string' && id.startsWith(`${from}-`) ? id : ID
  } catch {
    return ID
  }
}

const statuses: Record<string, ChatMessage['status']> = { unSend: 'sending', success: 'sent', fail: 'failed' }

export function messageOf(message: Message): ChatMessage {
  const marks = message as Message & {
    _isExcludedFromLastMessage?: boolean
    _isExcludedFromUnreadCount?: boolean
  }
  return {
    id: idOf(message),
    conversationID: toAppId(message.conversationID),
    timestamp: message.time,
    isSelf: message.flow === 'out',
    sender: message.from,
    nickName: message.nameCard || message.nick || message.from,
    faceUrl: message.avatar,
    status: statuses[message.status] ?? 'sent',
    isRead: message.isPeerRead,
    isRecalled: message.isRevoked,
    content: contentOf(message.type as unknown as string, message.payload),
    native: message,
    isExcludedFromLastMessage: marks._isExcludedFromLastMessage,
    isExcludedFromUnreadCount: marks._isExcludedFromUnreadCount,
  }
}

function lastMessageOf({ lastMessage, conversationID }: Conversation, user: string): ChatMessage | null {
  if (!lastMessage?.lastTime) return null
  return {
    id: `${conversationID}-${lastMessage.lastSequence}`,
    conversationID: toAppId(conversationID),
    timestamp: lastMessage.lastTime,
    isSelf: lastMessage.fromAccount === user,
    sender: lastMessage.fromAccount,
    nickName: lastMessage.nameCard || lastMessage.nick || '',
    faceUrl: '',
    status: 'sent',
    isRead: !!lastMessage.isPeerRead,
    isRecalled: !!lastMessage.isRevoked,
    content: contentOf(lastMessage.type, lastMessage.payload),
  }
}

export function conversationOf(found: Conversation, user: string): ChatConversation {
  const { userProfile, groupProfile, messageRemindType } = found
  return {
    conversationID: toAppId(found.conversationID),
    userID: userProfile?.userID ?? '',
    groupID: groupProfile?.groupID ?? '',
    showName: found.remark || groupProfile?.name || userProfile?.nick || userProfile?.userID || '',
    faceUrl: groupProfile?.avatar || userProfile?.avatar || '',
    unreadCount: found.unreadCount,
    recvOpt: Math.max(0, receiveOptions.indexOf(messageRemindType)),
    lastMessage: lastMessageOf(found, user),
  }
}

/** Null if the user has left or dismissed the group, and for other notices. */
export function lostGroupOf({ payload }: Message, user: string): LostGroup | null {
  const { operationType, operatorID, groupProfile } = payload
  const isDismissed = operationType === groupDismissed
  if (operatorID === user || (!isDismissed && operationType !== removedFromGroup)) return null
  return { groupID: groupProfile.groupID, isDismissed }
}

export const groupInfoOf = (group: Group): ChatGroupInfo => ({
  groupID: group.groupID,
  groupType: String(group.type),
  groupName: group.name,
  faceUrl: group.avatar,
  introduction: group.introduction,
  notification: group.notification,
  joinOption: Math.max(0, joinOptions.indexOf(group.joinOption as never)),
  memberCount: group.memberCount,
  customInfo: Object.fromEntries((group.groupCustomField ?? []).map(({ key, value }) => [key, value])),
})

interface UserProfile {
  userID: string
  avatar?: string
}

export const applicationOf = (
  application: Record<string, string>,
  profiles: UserProfile[],
): ChatGroupApplication => ({
  groupID: application.groupID,
  fromUser: application.applicant,
  fromUserNickName: application.applicantNick,
  fromUserFaceUrl: profiles.find(({ userID }) => userID === application.applicant)?.avatar ?? '',
  handleStatus: 0,
  handleResult: 0,
  native: application,
})
