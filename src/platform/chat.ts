import type {
  ChatAnswer,
  ChatConversation,
  ChatGroupApplication,
  ChatGroupChanges,
  ChatGroupInfo,
  ChatHistory,
  ChatMessage,
  LostGroup,
} from './chatRecords'

export interface ChatClient {
  /** `server` is the address of the local back end, which plays the service in development. */
  setUp(appId: number, server: string): Promise<boolean>
  login(userId: string, signature: string): Promise<ChatAnswer>
  logout(): Promise<ChatAnswer>
  /** "" when signed out. */
  getLoggedInUser(): Promise<string>

  /** All of them, the newest first. */
  getConversationList(): Promise<ChatAnswer<ChatConversation[]>>
  getConversation(id: string): Promise<ChatAnswer<ChatConversation>>
  deleteConversation(id: string): Promise<ChatAnswer>
  /** Some messages: the newest, or those before the ones that gave `before`. */
  getHistory(conversationID: string, before?: string): Promise<ChatAnswer<ChatHistory>>
  markRead(conversationID: string): Promise<ChatAnswer>

  /** Sends a message, or one that has failed once more; gives it as the service has kept it. */
  send(message: ChatMessage, onProgress?: (fraction: number) => void): Promise<ChatAnswer<ChatMessage>>
  recallMessage(message: ChatMessage): Promise<ChatAnswer>
  deleteMessage(message: ChatMessage): Promise<ChatAnswer>

  getGroupInfo(groupID: string): Promise<ChatAnswer<ChatGroupInfo>>
  setGroupInfo(groupID: string, changes: ChatGroupChanges): Promise<ChatAnswer>
  getGroupAttributes(groupID: string): Promise<ChatAnswer<Record<string, string>>>
  setMemberRole(groupID: string, account: string, isAdmin: boolean): Promise<ChatAnswer>
  removeMembers(groupID: string, accounts: string[]): Promise<ChatAnswer>
  getGroupApplications(): Promise<ChatAnswer<ChatGroupApplication[]>>
  acceptApplication(application: ChatGroupApplication, reason: string): Promise<ChatAnswer>
  refuseApplication(application: ChatGroupApplication): Promise<ChatAnswer>
  joinGroup(groupID: string): Promise<ChatAnswer>
  quitGroup(groupID: string): Promise<ChatAnswer>
  dismissGroup(groupID: string): Promise<ChatAnswer>
  setGroupReceiveOption(groupID: string, option: number): Promise<ChatAnswer>
  setUserReceiveOption(accounts: string[], option: number): Promise<ChatAnswer>
}

/** What the service reports by itself. */
export interface ChatEvents {
  connecting: void
  /** Also after a break: what was missed meanwhile may not all be reported. */
  connected: void
  connectionFailed: void
  kickedOffline: void
  signatureExpired: void
  /** All conversations, after any change. */
  conversations: ChatConversation[]
  /** New ones. What the user sends from here is not among them. */
  messages: ChatMessage[]
  /** Known ones that were read by the other side, recalled or changed. */
  changedMessages: ChatMessage[]
  /** Somebody asks to join a group of the user, or has been answered. */
  applications: void
  /** By somebody else's doing. */
  groupLost: LostGroup
}

type Handlers = { [event in keyof ChatEvents]?: Set<(value: ChatEvents[event]) => void> }
const handlers: Handlers = {}

/** For the two sides of the client. */
export function tellOfChat<E extends keyof ChatEvents>(
  event: E,
  ...[value]: ChatEvents[E] extends void ? [] : [ChatEvents[E]]
) {
  handlers[event]?.forEach((handler) => handler(value as ChatEvents[E]))
}

export function onChat<E extends keyof ChatEvents>(event: E, handler: (value: ChatEvents[E]) => void) {
  const known: Set<typeof handler> = (handlers[event] ??= new Set() as never)
  known.add(handler)
  return () => void known.delete(handler)
}

let client: Promise<ChatClient> | undefined

/** The service's own client is large, so it comes when chat is first needed. A release has no back end of its own. */
const load = () =>
  import.meta.env.MODE === 'production'
    ? import('./chatTencent').then(({ tencentChat }) => tencentChat)
    : import('./chatLocal').then(({ localChat }) => localChat)

/** The chat service, Tencent Cloud Chat. */
export const chat = new Proxy({} as ChatClient, {
  get:
    (_, operation: keyof ChatClient) =>
    async (...input: never[]) => {
      client ??= load().catch((error) => {
        client = undefined
        throw error
      })
      return ((await client)[operation] as (...input: never[]) => unknown)(...input)
    },
})
