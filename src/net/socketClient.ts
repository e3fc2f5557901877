import { decodeJson } from '@/data/decodeJson'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap, type JsonMap } from '@/data/json'
import { debugPrint } from '@/data/log'
import { readToken } from '@/data/storedKeys'
import { network, type Socket } from '@/platform/network'
import { shell } from '@/platform/shell'
import { watchConnectivity } from './connectivity'
import { withValues } from './headers'

type SocketStatus = 'connected' | 'failed' | 'closed'

interface SocketUser {
  secretKey: string | null
  /** Called after each connect and reconnect. Messages sent in between are lost. */
  onOpen(): void
  onMessage(message: JsonMap): void
  onError?(error: string): void
  /** Another page has taken the connection. */
  onTaken?(): void
}

const interval = 3000
const maxReconnections = 10

/** Belongs to the page that has connected last. Reconnects when the app or the network returns. */
export class SocketClient {
  static readonly instance = new SocketClient()

  status?: SocketStatus
  private channel?: Socket
  private user?: SocketUser
  private heartbeat?: ReturnType<typeof setInterval>
  private reconnection?: ReturnType<typeof setTimeout>
  private reconnections = 0
  private isWatching = false

  connectWith(user: SocketUser) {
    this.take(user)
    return {
      /** Reconnects, or takes the connection back from another page. */
      comeBack: () => (this.user === user ? this.recover() : this.take(user)),
      close: () => this.user === user && this.close(),
    }
  }

  private take(user: SocketUser) {
    const former = this.user
    this.close()
    this.user = user
    former?.onTaken?.()
    this.watchReturns()
    this.connect()
  }

  private watchReturns() {
    if (this.isWatching) return
    this.isWatching = true
    shell.onLifecycle((state) => state === 'resumed' && this.recover())
    watchConnectivity((online) => (online ? this.recover() : this.disconnect()))
  }

  /** Without a network the socket would queue messages and deliver them much later. */
  private disconnect() {
    if (!this.user) return
    clearTimeout(this.reconnection)
    this.channel?.close()
    this.channel = undefined
    this.status = 'closed'
  }

  private get isConnected() {
    return this.status === 'connected'
  }

  private recover() {
    if (!this.user || this.isConnected) return
    this.reconnections = 0
    this.connect()
  }

  private connect() {
    clearTimeout(this.reconnection)
    this.channel?.close()
    const user = this.user!
    const headers = withValues({
      platform: 'android',
      appVersion: globalSettings.packageInfo?.version,
      secretKey: user.secretKey,
      uToken: readToken(),
    })
    const channel = network.openSocket(globalSettings.socketUrl, headers)
    this.channel = channel

    // Ignores events of an earlier channel.
    const current = (handle: () => void) => {
      if (this.channel === channel) handle()
    }
    channel.onOpen(() =>
      current(() => {
        debugPrint(`WebSocket连接成功: ${globalSettings.socketUrl}`)
        this.status = 'connected'
        this.reconnections = 0
        user.onOpen()
        this.startHeartbeat()
      }),
    )
    channel.onMessage((text) =>
      current(() => {
        const message = decodedMap(text)
        if (message) user.onMessage(message)
      }),
    )
    channel.onError((error) =>
      current(() => {
        this.status = 'failed'
        user.onError?.(error)
      }),
    )
    channel.onEnd(() =>
      current(() => {
        debugPrint('webSocketOnDone closed')
        this.status = 'closed'
        this.reconnect()
      }),
    )
  }

  private reconnect() {
    if (this.reconnections >= maxReconnections) return debugPrint('重连次数超过最大次数')
    debugPrint(`重连次数${this.reconnections++}`)
    this.reconnection = setTimeout(() => {
      debugPrint('reconnect openSocket')
      this.connect()
    }, interval)
  }

  private startHeartbeat() {
    clearInterval(this.heartbeat)
    const beat = JSON.stringify({ module: 'HEART_CHECK', data: { heart: '请求心跳' } })
    this.heartbeat = setInterval(() => this.send(beat), interval)
  }

  send(text: string): boolean {
    if (this.isConnected) {
      debugPrint('发送中：')
      this.channel?.send(text)
    } else if (this.status) {
      debugPrint(this.status === 'closed' ? '连接已关闭' : '发送失败')
    }
    return this.isConnected
  }

  close() {
    if (this.isConnected) debugPrint('WebSocket连接关闭')
    clearInterval(this.heartbeat)
    clearTimeout(this.reconnection)
    this.channel?.close()
    this.channel = undefined
    this.user = undefined
    this.reconnections = 0
    this.status = this.status && 'closed'
  }
}

function decodedMap(text: string): JsonMap | null {
  try {
    const message = decodeJson(text)
    return isJsonMap(message) ? message : null
  } catch {
    return null
  }
}
