import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { userIdOf } from './account/tokens.ts'
import { withAddresses } from './routes.ts'

export interface Message {
  module: string
  target?: string
  data?: unknown
}

export interface Connection {
  /** "/socket", or one below it for a feature that has a connection of its own, such as "/socket/chat". */
  path: string
  /** "" for a guest. */
  userId: string
  /** Of the table or lesson that it was opened for; "" for none. */
  secretKey: string
  origin: string
}
/** All connections that have these values. */
export type Receivers = Partial<Connection>

/** The phones that are connected. What connects and what it sends is recorded like any request. */
export class Sockets {
  private readonly server = new WebSocketServer({ noServer: true })
  private readonly open = new Map<WebSocket, Connection>()
  private readonly record: (request: object) => void
  /** Gives what is sent back. */
  private readonly hear: (message: Message, connection: Connection) => unknown

  constructor(record: Sockets['record'], hear: Sockets['hear']) {
    this.record = record
    this.hear = hear
  }

  accept(request: IncomingMessage, socket: Duplex, head: Buffer) {
    const headers = { ...request.headers, ...headersOf(request.headers['sec-websocket-protocol']) }
    const path = request.url!.replace(/^\/api/, '')
    const connection = {
      path,
      userId: userIdOf(headers.uToken ?? headers.utoken) ?? '',
      secretKey: headers.secretKey ?? headers.secretkey ?? '',
      origin: `http://${request.headers.host}`,
    }
    this.record({ method: 'CONNECT', path, query: {}, headers, body: {} })
    this.server.handleUpgrade(request, socket, head, (opened) => {
      this.open.set(opened, connection)
      opened.on('close', () => this.open.delete(opened))
      opened.on('message', async (text) => {
        const message: Message = JSON.parse(String(text))
        this.record({ method: 'MESSAGE', path, query: {}, headers, body: message })
        const data = await this.hear(message, connection)
        if (data !== undefined) send(opened, connection, { ...message, data })
      })
    })
  }

  push(to: Receivers, message: Message) {
    for (const [socket, connection] of this.matching(to)) send(socket, connection, message)
  }

  /** As when a phone loses its network. */
  cut(to: Receivers) {
    for (const [socket] of this.matching(to)) socket.terminate()
  }

  private matching(to: Receivers) {
    const wanted = Object.entries(to) as [keyof Connection, string][]
    return [...this.open].filter(([, connection]) =>
      wanted.every(([key, value]) => connection[key] === value),
    )
  }
}

const send = (socket: WebSocket, { origin }: Connection, message: Message) =>
  socket.send(withAddresses(message, origin))

/** A browser can't send headers with a WebSocket, so they come as the second subprotocol. */
function headersOf(protocols = '') {
  const [, encoded] = protocols.split(',').map((protocol) => protocol.trim())
  return encoded ? JSON.parse(decodeURIComponent(atob(encoded))) : {}
}
