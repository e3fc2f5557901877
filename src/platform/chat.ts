import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

/** Every answer of the chat service; the code 0 is success. */
export interface ChatAnswer<T = unknown> {
  code: number
  desc: string
  data?: T
}

export interface ChatListener {
  onConnecting(): void
  onConnected(): void
  onConnectionFailed(): void
  onKickedOffline(): void
  onSignatureExpired(): void
}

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
  onEvent(handler: (event: keyof ChatListener) => void): () => void
  onReport(handler: (report: ChatReport) => void): () => void
  setTheme(theme: ChatTheme): Promise<void>
  login(userId: string, signature: string): Promise<ChatAnswer>
  logout(): Promise<ChatAnswer>
  /** "" when signed out. */
  getLoggedInUser(): Promise<string>
  getTotalUnreadCount(): Promise<ChatAnswer<number>>
  reportForeground(): Promise<void>
  reportBackground(unreadCount: number): Promise<void>
}

const service = onPhone ? phoneService<Chat>('Chat') : browserChat()

let stopListening = () => {}

/** The chat service (Tencent Cloud Chat). */
export const chat = {
  /** The listeners of an earlier set-up, which can have failed, hear nothing more. */
  setUp(listener: ChatListener, onReport: (report: ChatReport) => void, appId: number) {
    stopListening()
    const stops = [service.onEvent((event) => listener[event]()), service.onReport(onReport)]
    stopListening = () => stops.forEach((stop) => stop())
    return service.setUp(appId)
  },
  setTheme: (theme: ChatTheme) => service.setTheme(theme),
  login: (userId: string, signature: string) => service.login(userId, signature),
  logout: () => service.logout(),
  getLoggedInUser: () => service.getLoggedInUser(),
  getTotalUnreadCount: () => service.getTotalUnreadCount(),
  reportForeground: () => service.reportForeground(),
  reportBackground: (unreadCount: number) => service.reportBackground(unreadCount),
}

function browserChat(): Chat {
  const { state: phone, answer, on, emit } = standIn('chat', { user: '', unreadCount: 0 })
  const events: Record<string, keyof ChatListener> = {
    connecting: 'onConnecting',
    connected: 'onConnected',
    connectionFailed: 'onConnectionFailed',
    kickedOffline: 'onKickedOffline',
    signatureExpired: 'onSignatureExpired',
  }
  return {
    setUp: () => answer('setUp', true),
    onEvent(handler) {
      const stops = Object.entries(events).map(([event, name]) =>
        on(event, () => {
          if (name === 'onKickedOffline') phone.user = ''
          handler(name)
        }),
      )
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
    reportForeground: () => answer('reportForeground', undefined),
    reportBackground: () => answer('reportBackground', undefined),
  }
}
