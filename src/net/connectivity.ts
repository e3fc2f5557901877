import { network, type Connection } from '@/platform/network'

export const isOnline = (connections: Connection[]) => connections.some((connection) => connection !== 'none')

/** True if the phone can't tell. */
export const isOnlineNow = () => network.connections().then(isOnline, () => true)

/** Calls the handler after each change. Returns a function that ends this. */
export const watchConnectivity = (handler: (online: boolean) => void) =>
  network.onConnections((connections) => handler(isOnline(connections)))
