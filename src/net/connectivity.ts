import { network, type Connection } from '@/platform/network'

export const isOnline = (connections: Connection[]) => connections.some((connection) => connection !== 'none')

/** A phone that can't tell counts as online. */
export const isOnlineNow = () => network.connections().then(isOnline, () => true)

/** Tells whether the phone is online after each change of its connections, until the returned function is called. */
export const watchConnectivity = (handler: (online: boolean) => void) =>
  network.onConnections((connections) => handler(isOnline(connections)))
