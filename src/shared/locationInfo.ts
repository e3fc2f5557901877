import { lenient, record, text, type RecordOf, type Rule } from '@/data/records'
import type { PlaceResult } from '@/media/map/pickPlace'

/** Null is sent as "". */
const part: Rule<string | null> = { ...lenient(text), write: (held) => held ?? '' }

export const LocationInfo = record({
  lon: part,
  lat: part,
  name: part,
  address: part,
  /** Building and room. */
  detailAddress: part,
})
export type LocationInfo = RecordOf<typeof LocationInfo>

export const fullAddress = (place: LocationInfo | null) =>
  place?.address ? place.address + (place.detailAddress ?? '') : null

interface Located {
  zoneInfo: LocationInfo | null
  zoneName: string | null
}

/** Building and room alone are the last resort. */
export const placeText = ({ zoneInfo, zoneName }: Located) =>
  [fullAddress(zoneInfo), zoneName, zoneInfo?.detailAddress].find(Boolean) ?? null

export function placeOnMap({ name, address, location }: PlaceResult, former: LocationInfo | null) {
  const { latitude, longitude } = location
  const detailAddress = former?.detailAddress ?? ''
  return LocationInfo.make({ name, address, lat: String(latitude), lon: String(longitude), detailAddress })
}
