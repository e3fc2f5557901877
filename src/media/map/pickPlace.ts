import type { GeoPoint } from '@/platform/coordinates'
import { openPlacePicker } from '../routes'

export interface PlaceResult {
  name?: string
  address?: string
  /** In GCJ-02. */
  location: GeoPoint
}

export const pickPlace = () => openPlacePicker() as Promise<PlaceResult | undefined>
