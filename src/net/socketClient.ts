import { network, type Socket } from '@/platform/network'
import { enumeration, type MemberOf } from '@/data/enumeration'
import { globalSettings } from '@/data/globalSettings'
import { withValues } from './headers'
import { decodeJson } from '@/data/decodeJson'
import { isJsonMap, type JsonMap } from '@/data/json'
import { readToken } from '@/data/storedKeys'
import { debugPrint } from '@/data/log'

export const SocketStatus = enumeration(
  'SocketStatus',
  'socketStatusConnected',
  'socketStatusFailed',
  'socketStatusClosed',
)
export type SocketStatus = MemberOf<typeof SocketStatus>

interface SocketUser {
  onOpen(): void
  onMessage(message: JsonMap): void
  onError(error: string): void
}

const interval = 3000
const maxReconnections = 10

/** The app's one WebSocket. Whoever connects last has it, until it is closed. */
export class SocketClient {
  static readonly instance = new SocketClient()

  status?: SocketStatus
  private channel?: Socket
  private user?: SocketUser
  private heartbeat?: ReturnType<typeof setInterval>
  private reconnection?: ReturnType<typeof setTimeout>
  private reconnections = 0

  /** Connects for one feature; gives the handle with which it closes its own connection, and no other's. */
  connectWith(user: SocketUser) {
    this.user = user
    this.connect()
    return { close: () => this.user === user && this.close() }
  }

  private connect({ reconnecting = false } = {}) {
    this.channel?.close()
    const headers = withValues({
      platform: 'android',
      appVersion: globalSettings.packageInfo?.version,
      secretKey: globalSettings.linkSecretKey,
      uToken: readToken(),
    })
    const channel = network.openSocket(globalSettings.socketUrl, headers)
    this.channel = channel
    debugPrint(`WebSocket连接成功: ${globalSettings.socketUrl}`)
    this.status = SocketStatus.socketStatusConnected
    if (!reconnecting) this.reconnections = 0
    clearTimeout(this.reconnection)
    this.user?.onOpen()

    // What an earlier channel still reports is nobody's business any more.
    const current = (handle: () => void) => {
      if (this.channel === channel) handle()
    }
    channel.onMessage((text) => current(() => this.receive(text)))
    channel.onError((error) =>
      current(() => {
        this.status = SocketStatus.socketStatusFailed
        this.user?.onError(error)
      }),
    )
    channel.onEnd(() =>
      current(() => {
        debugPrint('webSocketOnDone closed')
        this.status = SocketStatus.socketStatusClosed
        this.reconnect()
      }),
    )
  }

  private receive(text: string) {
    const message = decodedMap(text)
    if (message) this.user?.onMessage(message)
  }

  private reconnect() {
    if (this.reconnections >= maxReconnections) return debugPrint('重连次数超过最大次数')
    debugPrint(`重连次数${this.reconnections++}`)
    this.reconnection = setTimeout(() => {
      debugPrint('reconnect openSocket')
      this.connect({ reconnecting: true })
    }, interval)
  }

  startHeartbeat() {
    clearInterval(this.heartbeat)
    const beat = JSON.stringify({ module: 'HEART_CHECK', data: { heart: '请求心跳' } })
    this.heartbeat = setInterval(() => this.send(beat), interval)
  }

  send(text: string) {
    if (this.status === SocketStatus.socketStatusConnected) {
      debugPrint('发送中：')
      this.channel?.send(text)
    } else if (this.status) {
      debugPrint(this.status === SocketStatus.socketStatusClosed ? '连接已关闭' : '发送失败')
    }
  }

  close() {
    if (this.status === SocketStatus.socketStatusConnected) debugPrint('WebSocket连接关闭')
    clearInterval(this.heartbeat)
    clearTimeout(this.reconnection)
    this.channel?.close()
    this.channel = undefined
    this.status = this.status && SocketStatus.socketStatusClosed
  }
}

/** Anything but a JSON object is dropped. */
function decodedMap(text: string): JsonMap | null {
  try {
    const message = decodeJson(text)
    return isJsonMap(message) ? message : null
  } catch {
    return null
  }
}
