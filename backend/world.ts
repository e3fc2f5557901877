import type { Sockets } from './sockets.ts'

/** Features attach their state to the world, see `inWorld`. A reset creates a new world. */
export class World {
  readonly sockets: Sockets

  constructor(sockets: Sockets) {
    this.sockets = sockets
  }
}

/** State of a feature, created on first use: `const cartsOf = inWorld(() => new Map<string, Cart>())`. */
export function inWorld<T>(make: (world: World) => T) {
  const parts = new WeakMap<World, T>()
  return (world: World): T => {
    if (!parts.has(world)) parts.set(world, make(world))
    return parts.get(world)!
  }
}

/** State for each user, shop or table: `const addressesOf = eachInWorld((userId) => sampleAddresses())`. */
export function eachInWorld<T>(make: (key: string, world: World) => T) {
  const partsOf = inWorld(() => new Map<string, T>())
  return (world: World, key: string): T => {
    const parts = partsOf(world)
    if (!parts.has(key)) parts.set(key, make(key, world))
    return parts.get(key)!
  }
}
