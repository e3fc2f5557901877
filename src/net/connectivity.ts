import { network, type Connection } from '@/platform/network'

export const isOnline = (connections: Connection[]) => connections.some((connection) => connection !== 'none')

export const isOnlineNow = () => network.connections().then(isOnline, () => true)

export const watchConnectivity = (handler: (online: boolean) => void) =>
  network.onConnections((connections) => handler(isOnline(connections)))
