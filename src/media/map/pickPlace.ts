import { pages } from '@/framework/navigation/pageStack'
import type { GeoPoint } from '@/platform/coordinates'

/** A place that the user has picked on the map. */
export interface PlaceResult {
  name?: string
  address?: string
  /** In GCJ-02. */
  location: GeoPoint
}

/** Lets the user pick a place; gives nothing when the map was left without one. */
export const pickPlace = () =>
  pages.open('/map', { arguments: { type: 'poi' } }) as Promise<PlaceResult | undefined>
