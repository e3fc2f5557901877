/** `code` is 0 on success. */
export interface ChatResult<T = unknown> {
  code: number
  desc: string
  data?: T
}

export const isOffline = (code: number) => code >= 2800 && code < 2810

/** Addresses are local paths until the file has been uploaded. */
export type ChatContent =
  | { kind: 'text'; text: string }
  | { kind: 'picture'; address: string; width: number; height: number }
  | { kind: 'voice'; address: string; seconds: number }
  | { kind: 'video'; address: string; cover: string; width: number; height: number; seconds: number }
  | { kind: 'file'; address: string; fileName: string; size: number }
  | { kind: 'sticker'; set: number; name: string }
  /** Defined by the app, and sent by the server or another version of the app. */
  | { kind: 'custom'; data: string; extension: string }
  | { kind: 'location'; description: string }
  | { kind: 'merged'; title: string }
  | GroupTip
  | { kind: 'unknown' }
export type ChatContentOf<K extends ChatContent['kind']> = Extract<ChatContent, { kind: K }>

/** `operator` and `members` are names. */
export interface GroupTip {
  kind: 'tip'
  event: 'joined' | 'left' | 'removed' | 'madeAdmin' | 'unmadeAdmin' | 'changed' | 'other'
  operator: string
  members: string[]
  name?: string
  notification?: string
}

export interface ChatMessage {
  /** Created by the sender, and kept when the message is resent. */
  id: string
  conversationID: string
  /** In seconds since 1970. */
  timestamp: number
  isSelf: boolean
  sender: string
  nickName: string
  faceUrl: string
  /** Messages are `waiting` while there is no network, and then sent. */
  status: 'sending' | 'sent' | 'waiting' | 'failed'
  /** By the other user, in a private chat. */
  isRead: boolean
  isRecalled: boolean
  content: ChatContent
  /** The SDK's record, needed to recall or delete the message. */
  native?: object
  isExcludedFromLastMessage?: boolean
  isExcludedFromUnreadCount?: boolean
}

export const ReceiveOption = { normal: 0, quiet: 2 }

export interface ChatConversation {
  /** "c2c_" with the other user's account, or "group_" with the group's id. */
  conversationID: string
  /** "" for a group. */
  userID: string
  groupID: string
  showName: string
  faceUrl: string
  unreadCount: number
  /** A `ReceiveOption`, or one of the service's other options. */
  recvOpt: number
  lastMessage: ChatMessage | null
}

export const userConversation = (account: string) => `c2c_${account}`
export const groupConversation = (groupId: string) => `group_${groupId}`

export interface ChatHistory {
  /** Oldest first. */
  messages: ChatMessage[]
  /** Pass this to `getHistory` for older messages. */
  before: string | null
}

export interface ChatGroupInfo {
  groupID: string
  groupType: string
  groupName: string
  faceUrl: string
  introduction: string
  notification: string
  /** 0: nobody can join, 1: after approval, 2: everybody. */
  joinOption: number
  memberCount: number
  customInfo: Record<string, string>
}
export type ChatGroupChanges = Partial<
  Pick<ChatGroupInfo, 'groupName' | 'introduction' | 'notification' | 'joinOption'>
>

export interface LostGroup {
  groupID: string
  isDismissed: boolean
}

export const isNoGroup = (code: number) => code === 10010

/** For example because the response to the first request to join was lost. */
export const alreadyMember = 10013

export interface ChatGroupApplication {
  groupID: string
  fromUser: string
  fromUserNickName: string
  fromUserFaceUrl: string
  /** 0: pending. */
  handleStatus: number
  /** 0: refused. */
  handleResult: number
  native: object
}
