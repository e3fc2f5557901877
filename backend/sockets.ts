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
  /** "/socket", or a path below it for a feature with its own connection, such as "/socket/chat". */
  path: string
  /** "" for a guest. */
  userId: string
  /** Key of the table or lesson that it was opened for, or "". */
  secretKey: string
  origin: string
}
export type Receivers = Partial<Connection>

export class Sockets {
  private readonly server = new WebSocketServer({ noServer: true })
  private readonly open = new Map<WebSocket, Connection>()
  private readonly record: (request: object) => void
  private readonly handle: (message: Message, connection: Connection) => unknown

  constructor(record: Sockets['record'], handle: Sockets['handle']) {
    this.record = record
    this.handle = handle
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
        const data = await this.handle(message, connection)
        if (data !== undefined) send(opened, connection, { ...message, data })
      })
    })
  }

  push(to: Receivers, message: Message) {
    for (const [socket, connection] of this.matching(to)) send(socket, connection, message)
  }

  /** Ends connections without a closing handshake, like a lost network. */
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

/** Browsers can't set headers of a WebSocket, so the app sends them in the second subprotocol. */
function headersOf(protocols = '') {
  const [, encoded] = protocols.split(',').map((protocol) => protocol.trim())
  return encoded ? JSON.parse(decodeURIComponent(atob(encoded))) : {}
}
