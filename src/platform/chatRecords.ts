/** Every answer of the chat service; the code 0 is success. */
export interface ChatAnswer<T = unknown> {
  code: number
  desc: string
  data?: T
}

/** Whether the service could not be reached; what was asked of it is worth another try. */
export const isOffline = (code: number) => code >= 2800 && code < 2810

/** What a message says. Addresses are local paths until the file has been sent. */
export type ChatContent =
  | { kind: 'text'; text: string }
  | { kind: 'picture'; address: string; width: number; height: number }
  | { kind: 'voice'; address: string; seconds: number }
  | { kind: 'video'; address: string; cover: string; width: number; height: number; seconds: number }
  | { kind: 'file'; address: string; fileName: string; size: number }
  | { kind: 'sticker'; set: number; name: string }
  /** A payload of the app's own, as the server or another version of the app sends it. */
  | { kind: 'custom'; data: string; extension: string }
  | { kind: 'location'; description: string }
  | { kind: 'merged'; title: string }
  | GroupTip
  | { kind: 'unknown' }
export type ChatContentOf<K extends ChatContent['kind']> = Extract<ChatContent, { kind: K }>

/** What has happened in a group; people by their names. */
export interface GroupTip {
  kind: 'tip'
  event: 'joined' | 'left' | 'removed' | 'madeAdmin' | 'unmadeAdmin' | 'changed' | 'other'
  operator: string
  members: string[]
  /** Of the group, when that has changed. */
  name?: string
  notification?: string
}

export interface ChatMessage {
  /** Made by the sender: a message that is sent again is still the same one. */
  id: string
  conversationID: string
  /** In seconds. */
  timestamp: number
  isSelf: boolean
  /** The account, name and picture of the sender. */
  sender: string
  nickName: string
  faceUrl: string
  /** What waits has found no network, and goes out once there is one. */
  status: 'sending' | 'sent' | 'waiting' | 'failed'
  /** In a private chat, by the other side. */
  isRead: boolean
  isRecalled: boolean
  content: ChatContent
  /** The service's own record, by which it takes a message back or deletes it. */
  native?: object
  /** Signalling can be left out of a conversation's last message, and of its unread ones. */
  isExcludedFromLastMessage?: boolean
  isExcludedFromUnreadCount?: boolean
}

/** How messages are received: with a notification, or without. */
export const ReceiveOption = { normal: 0, quiet: 2 }

export interface ChatConversation {
  /** "c2c_" and the other user's account, or "group_" and the group's id. */
  conversationID: string
  /** One of both is "". */
  userID: string
  groupID: string
  showName: string
  faceUrl: string
  unreadCount: number
  /** A `ReceiveOption`. */
  recvOpt: number
  lastMessage: ChatMessage | null
}

export const userConversation = (account: string) => `c2c_${account}`
export const groupConversation = (groupId: string) => `group_${groupId}`

export interface ChatHistory {
  /** The oldest first. */
  messages: ChatMessage[]
  /** What the messages before these are asked for with; none when there are no more. */
  before: string | null
}

export interface ChatGroupInfo {
  groupID: string
  groupType: string
  groupName: string
  faceUrl: string
  introduction: string
  notification: string
  /** 0 nobody may join, 1 whoever is accepted, 2 everybody. */
  joinOption: number
  memberCount: number
  customInfo: Record<string, string>
}
export type ChatGroupChanges = Partial<
  Pick<ChatGroupInfo, 'groupName' | 'introduction' | 'notification' | 'joinOption'>
>

/** A group that the user is no longer in. */
export interface LostGroup {
  groupID: string
  /** Nobody is in it any more. */
  isDismissed: boolean
}

/** Whether the service knows of no such group, or no longer. */
export const isNoGroup = (code: number) => code === 10010

/** Somebody who asks to join a group. */
export interface ChatGroupApplication {
  groupID: string
  fromUser: string
  fromUserNickName: string
  fromUserFaceUrl: string
  /** 0: nobody has answered yet. */
  handleStatus: number
  /** 0: refused. */
  handleResult: number
  /** The service's own record, which an answer goes out with. */
  native: object
}
