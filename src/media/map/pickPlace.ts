import type { GeoPoint } from '@/platform/coordinates'
import { openPlacePicker } from '../routes'

export interface PlaceResult {
  name?: string
  address?: string
  /** In GCJ-02. */
  location: GeoPoint
}

/** Opens the map. Returns undefined if the user picks no place. */
export const pickPlace = () => openPlacePicker() as Promise<PlaceResult | undefined>
