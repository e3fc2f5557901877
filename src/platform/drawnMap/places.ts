/*
 * Finds the drawn city's places near a point by searching a tree of blocks from `world` downwards.
 * A block out of reach is skipped with all its quarters.
 */
import type { GeoPoint } from '../coordinates'
import { landscapeOf, placeIn, pointAt, quarters, spotOf, world, type Block, type CityPlace } from './city'

/** Nearest first. `reach` is in smallest blocks. */
export function placesAround(point: GeoPoint, reach: number) {
  const { x, y } = spotOf(point)
  const found: CityPlace[] = []
  function search(block: Block) {
    // Tests for overlap, because a big block can reach the point although its centre is far away.
    const isNear =
      block.left < x + reach && block.right > x - reach && block.top < y + reach && block.bottom > y - reach
    if (!isNear) return
    if (block.level && !landscapeOf(block)) quarters(block).forEach(search)
    else found.push(placeIn(block))
  }
  search(world)
  return found
    .map((place) => ({ ...place, distance: Math.hypot(place.x - x, place.y - y) }))
    .sort((a, b) => a.distance - b.distance)
    .map(({ name, address, ...spot }) => ({ name, address, location: pointAt(spot) }))
}
