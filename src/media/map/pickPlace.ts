import type { GeoPoint } from '@/platform/coordinates'
import { openPlacePicker } from '../routes'

/** A place that the user has picked on the map. */
export interface PlaceResult {
  name?: string
  address?: string
  /** In GCJ-02. */
  location: GeoPoint
}

/** Lets the user pick a place; gives nothing when the map was left without one. */
export const pickPlace = () => openPlacePicker() as Promise<PlaceResult | undefined>
