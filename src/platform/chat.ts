import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

/** Every answer of the chat service; the code 0 is success. */
export interface ChatAnswer<T = unknown> {
  code: number
  desc: string
  data?: T
}

const events = ['connecting', 'connected', 'connectionFailed', 'kickedOffline', 'signatureExpired'] as const
export type ChatEvent = (typeof events)[number]

export interface ChatReport {
  kind: 'information' | 'apiError' | 'other'
  code: number
  text: string
  suggestion?: string
}

export interface ChatTheme {
  primaryColor: string
  lightPrimaryColor: string
  inputFillColor: string
}

interface Chat {
  setUp(appId: number): Promise<boolean>
  onEvent(handler: (event: ChatEvent) => void): () => void
  onReport(handler: (report: ChatReport) => void): () => void
  setTheme(theme: ChatTheme): Promise<void>
  login(userId: string, signature: string): Promise<ChatAnswer>
  logout(): Promise<ChatAnswer>
  /** "" when signed out. */
  getLoggedInUser(): Promise<string>
  getTotalUnreadCount(): Promise<ChatAnswer<number>>
  /** By its id: "c2c_" and a user's id, or "group_" and a group's. */
  getConversation(id: string): Promise<ChatAnswer<object>>
  reportForeground(): Promise<void>
  reportBackground(unreadCount: number): Promise<void>
}

/** The chat service (Tencent Cloud Chat). */
export const chat: Chat = onPhone ? phoneService<Chat>('Chat') : browserChat()

function browserChat(): Chat {
  const { state: phone, answer, on, emit } = standIn('chat', { user: '', unreadCount: 0 })
  on('kickedOffline', () => (phone.user = ''))
  return {
    setUp: () => answer('setUp', true),
    onEvent(handler) {
      const stops = events.map((event) => on(event, () => handler(event)))
      return () => stops.forEach((stop) => stop())
    },
    onReport: (handler) => on('report', handler),
    setTheme: async () => {},
    login: (userId) =>
      answer('login', () => {
        phone.user = userId
        emit('connected')
        return { code: 0, desc: '' }
      }),
    logout: () =>
      answer('logout', () => {
        phone.user = ''
        return { code: 0, desc: '' }
      }),
    getLoggedInUser: () => answer('getLoggedInUser', () => phone.user),
    getTotalUnreadCount: () =>
      answer('getTotalUnreadCount', () => ({ code: 0, desc: '', data: phone.unreadCount })),
    getConversation: (id) =>
      answer('getConversation', () =>
        phone.user
          ? { code: 0, desc: '', data: { conversationID: id } }
          : { code: 6014, desc: 'not signed in' },
      ),
    reportForeground: () => answer('reportForeground', undefined),
    reportBackground: () => answer('reportBackground', undefined),
  }
}
