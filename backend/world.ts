import type { Sockets } from './sockets.ts'

/** Everything that changes while the app is used. Each feature keeps its own part; a reset begins a new one. */
export class World {
  /** Reaches the phones that are connected. */
  readonly sockets: Sockets

  constructor(sockets: Sockets) {
    this.sockets = sockets
  }
}

/** What a feature keeps, made when it is first asked for: `const cartsOf = inWorld(() => new Map<string, Cart>())`. */
export function inWorld<T>(make: (world: World) => T) {
  const parts = new WeakMap<World, T>()
  return (world: World): T => {
    if (!parts.has(world)) parts.set(world, make(world))
    return parts.get(world)!
  }
}

/** The same for each user, shop or table: `const addressesOf = eachInWorld((userId) => sampleAddresses())`. */
export function eachInWorld<T>(make: (key: string, world: World) => T) {
  const partsOf = inWorld(() => new Map<string, T>())
  return (world: World, key: string): T => {
    const parts = partsOf(world)
    if (!parts.has(key)) parts.set(key, make(key, world))
    return parts.get(key)!
  }
}
