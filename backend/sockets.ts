import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer } from 'ws'

const path = '/socket'

/** The platform's WebSocket. What connects and what it sends is recorded like any request. */
export class Sockets {
  private readonly server = new WebSocketServer({ noServer: true })
  private readonly record: (request: object) => void

  constructor(record: (request: object) => void) {
    this.record = record
  }

  accept(request: IncomingMessage, socket: Duplex, head: Buffer) {
    const headers = { ...request.headers, ...headersOf(request.headers['sec-websocket-protocol']) }
    this.record({ method: 'CONNECT', path, query: {}, headers, body: {} })
    this.server.handleUpgrade(request, socket, head, (opened) => {
      opened.on('message', (text) => {
        this.record({ method: 'MESSAGE', path, query: {}, headers, body: JSON.parse(String(text)) })
      })
    })
  }

  push(message: object) {
    this.server.clients.forEach((client) => client.send(JSON.stringify(message)))
  }
}

/** A browser can't send headers with a WebSocket, so they come as the second subprotocol. */
function headersOf(protocols = '') {
  const [, encoded] = protocols.split(',').map((protocol) => protocol.trim())
  return encoded ? JSON.parse(decodeURIComponent(atob(encoded))) : {}
}
