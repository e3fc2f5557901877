/*
 * Reports the kind of connection and opens sockets, with the browser's own means or with native
 * plugins on a phone. Both variants fulfil the same interfaces, so callers needn't know which one
 * they have. The socket of a phone gets its events through one listener shared by all sockets'
 * events and sorts them by id.
 */
import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import { Network, type ConnectionStatus } from '@capacitor/network'
import { absolute } from './http'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

export type Connection = 'mobile' | 'wifi' | 'ethernet' | 'vpn' | 'bluetooth' | 'other' | 'none'

export interface Socket {
  onOpen(handler: () => void): void
  onMessage(handler: (message: string) => void): void
  onError(handler: (message: string) => void): void
  onEnd(handler: () => void): void
  /** Queues the text until the connection is open. */
  send(text: string): void
  close(): void
}

interface NetworkService {
  connections(): Promise<Connection[]>
  onConnections(handler: (connections: Connection[]) => void): () => void
  openSocket(address: string, headers: Record<string, string>): Socket
}

export const network: NetworkService = onPhone ? phoneNetwork() : browserNetwork()

function browserNetwork(): NetworkService {
  const { state, on, emit } = standIn('network', { connections: null as Connection[] | null })
  // A value in `state` overrides the browser, which only tells whether it is offline. Everything
  // else counts as wifi.
  const connections = (): Connection[] =>
    state.connections ?? [globalThis.navigator?.onLine === false ? 'none' : 'wifi']
  for (const change of ['online', 'offline']) {
    globalThis.addEventListener?.(change, () => emit('connections', connections()))
  }
  return {
    connections: async () => connections(),
    onConnections: (handler) => on('connections', handler),
    openSocket: browserSocket,
  }
}

/** A browser's WebSocket can't send headers, so the subprotocol contains them. A URL could end up in logs. */
function browserSocket(address: string, headers: Record<string, string>): Socket {
  const url = new URL(address, globalThis.location?.href)
  // Turns "http:" into "ws:" and "https:" into "wss:".
  url.protocol = url.protocol.replace('http', 'ws')
  // `btoa` throws on characters beyond Latin-1, so the text is percent-encoded first. This also
  // keeps "/" out of the result, which a subprotocol can't contain.
  const encoded = btoa(encodeURIComponent(JSON.stringify(headers)))
  // "=" isn't allowed in a subprotocol either, so the receiver has to decode without padding.
  const socket = new WebSocket(url, ['headers', encoded.replaceAll('=', '')])
  const waiting: string[] = []
  // Registered before any handler of `onOpen`, so texts that waited go out before those that such
  // a handler sends. `splice(0)` empties the list and keeps the order.
  socket.addEventListener('open', () => waiting.splice(0).forEach((text) => socket.send(text)))
  return {
    onOpen: (handler) => socket.addEventListener('open', handler),
    onMessage: (handler) => socket.addEventListener('message', ({ data }) => handler(String(data))),
    onError: (handler) => socket.addEventListener('error', () => handler('WebSocket connection failed')),
    onEnd: (handler) => socket.addEventListener('close', () => handler()),
    send: (text) => void (socket.readyState === WebSocket.OPEN ? socket.send(text) : waiting.push(text)),
    close: () => socket.close(),
  }
}

function phoneNetwork(): NetworkService {
  const kinds: Record<string, Connection> = { wifi: 'wifi', cellular: 'mobile', none: 'none' }
  return {
    connections: async () => [kinds[(await Network.getStatus()).connectionType] ?? 'other'],
    onConnections(handler) {
      // Belongs to one handler. It starts empty, so the first event always counts as news.
      let known = ''
      const handle = (status: ConnectionStatus) => {
        // The phone also reports changes of the signal strength, every few seconds.
        const isNews = known !== JSON.stringify(status)
        known = JSON.stringify(status)
        if (isNews) handler([kinds[status.connectionType] ?? 'other'])
      }
      return stopper(Network.addListener('networkStatusChange', handle))
    },
    openSocket: phoneSocket,
  }
}

interface SocketEvent {
  id: string
  kind: 'open' | 'message' | 'error' | 'end'
  text: string
}

interface NativeSockets {
  open(socket: { id: string; address: string; headers: Record<string, string> }): Promise<void>
  send(message: { id: string; text: string }): Promise<void>
  close(socket: { id: string }): Promise<void>
  addListener(event: 'event', handler: (event: SocketEvent) => void): Promise<PluginListenerHandle>
}

const sockets = registerPlugin<NativeSockets>('Socket')

function phoneSocket(address: string, headers: Record<string, string>): Socket {
  const id = crypto.randomUUID()
  // Holds one handler for each kind, so a second `onMessage` replaces the first. A browser's
  // socket would call both.
  const handlers: { [kind in SocketEvent['kind']]?: (text: string) => void } = {}
  const handle = (kind: SocketEvent['kind'], text = '') => {
    // Nothing follows the end, so the listener goes. Without this, every closed socket would leave
    // one behind.
    if (kind === 'end') stop()
    handlers[kind]?.(text)
  }
  // Listens before it opens the socket, so that early events aren't missed. The id picks this
  // socket's events.
  const stop = stopper(
    sockets.addListener('event', (event) => event.id === id && handle(event.kind, event.text)),
  )
  sockets.open({ id, address: absolute(address), headers }).catch((error) => {
    // A failed opening looks like a lost connection to callers: first the error, then the end,
    // which also removes the listener.
    handle('error', String(error))
    handle('end')
  })
  return {
    onOpen: (handler) => void (handlers.open = handler),
    onMessage: (handler) => void (handlers.message = handler),
    onError: (handler) => void (handlers.error = handler),
    onEnd: (handler) => void (handlers.end = () => handler()),
    send: (text) => void sockets.send({ id, text }),
    close: () => void sockets.close({ id }),
  }
}
