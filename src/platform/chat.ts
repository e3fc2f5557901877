import type {
  ChatResult,
  ChatConversation,
  ChatGroupApplication,
  ChatGroupChanges,
  ChatGroupInfo,
  ChatHistory,
  ChatMessage,
  LostGroup,
} from './chatRecords'

export interface ChatClient {
  /** `server` is the URL of the stand-in back end, which replaces the service in development. */
  setUp(appId: number, server: string): Promise<boolean>
  login(userId: string, signature: string): Promise<ChatResult>
  logout(): Promise<ChatResult>
  getLoggedInUser(): Promise<string>

  /** Newest first. */
  getConversationList(): Promise<ChatResult<ChatConversation[]>>
  getConversation(id: string): Promise<ChatResult<ChatConversation>>
  deleteConversation(id: string): Promise<ChatResult>
  /** Returns the newest messages, or those older than the page that returned `before`. */
  getHistory(conversationID: string, before?: string): Promise<ChatResult<ChatHistory>>
  markRead(conversationID: string): Promise<ChatResult>

  /** Also resends failed messages. */
  send(message: ChatMessage, onProgress?: (fraction: number) => void): Promise<ChatResult<ChatMessage>>
  recallMessage(message: ChatMessage): Promise<ChatResult>
  deleteMessage(message: ChatMessage): Promise<ChatResult>

  getGroupInfo(groupID: string): Promise<ChatResult<ChatGroupInfo>>
  setGroupInfo(groupID: string, changes: ChatGroupChanges): Promise<ChatResult>
  getGroupAttributes(groupID: string): Promise<ChatResult<Record<string, string>>>
  setMemberRole(groupID: string, account: string, isAdmin: boolean): Promise<ChatResult>
  removeMembers(groupID: string, accounts: string[]): Promise<ChatResult>
  getGroupApplications(): Promise<ChatResult<ChatGroupApplication[]>>
  acceptApplication(application: ChatGroupApplication, reason: string): Promise<ChatResult>
  refuseApplication(application: ChatGroupApplication): Promise<ChatResult>
  joinGroup(groupID: string): Promise<ChatResult>
  quitGroup(groupID: string): Promise<ChatResult>
  dismissGroup(groupID: string): Promise<ChatResult>
  setGroupReceiveOption(groupID: string, option: number): Promise<ChatResult>
  setUserReceiveOption(accounts: string[], option: number): Promise<ChatResult>
}

export interface ChatEvents {
  connecting: void
  /** Also after a reconnection, and perhaps twice. Events missed meanwhile may not be reported. */
  connected: void
  connectionFailed: void
  kickedOffline: void
  signatureExpired: void
  /** All conversations, after any change. */
  conversations: ChatConversation[]
  /** New messages, except those sent from this device. */
  messages: ChatMessage[]
  /** Known messages that were read by the other user, recalled or edited. */
  changedMessages: ChatMessage[]
  /** A user has applied to join one of the user's groups, or an application was handled. */
  applications: void
  /** Another user has removed the user from the group, or dismissed it. */
  groupLost: LostGroup
}

type Handlers = { [event in keyof ChatEvents]?: Set<(value: ChatEvents[event]) => void> }
const handlers: Handlers = {}

export function emitChat<E extends keyof ChatEvents>(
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

/** As far as the client has noticed. */
export let isConnected = false
for (const event of ['connecting', 'connected', 'connectionFailed'] as const)
  onChat(event, () => void (isConnected = event === 'connected'))

let client: Promise<ChatClient> | undefined

/**
 * Loads on first use, because the service's SDK is large. In development, only `localStorage.releaseChat = 1` connects
 * to the service.
 */
const load = () =>
  import.meta.env.MODE === 'production' || localStorage.getItem('releaseChat')
    ? import('./chatTencent').then(({ tencentChat }) => tencentChat)
    : import('./chatLocal').then(({ localChat }) => localChat)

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
