import { lenient, record, text, type RecordOf, type Rule } from '@/data/records'
import type { PlaceResult } from '@/media/map/pickPlace'

/** Written as "" when it is missing. */
const part: Rule<string | null> = { ...lenient(text), write: (held) => held ?? '' }

/** Where an activity takes place. */
export const LocationInfo = record({
  lon: part,
  lat: part,
  name: part,
  address: part,
  /** The building and the room. */
  detailAddress: part,
})
export type LocationInfo = RecordOf<typeof LocationInfo>

export const fullAddress = (place: LocationInfo | null) =>
  place?.address ? place.address + (place.detailAddress ?? '') : null

interface Located {
  zoneInfo: LocationInfo | null
  zoneName: string | null
}

/** Where to go. A building or room alone doesn't lead there, so it only stands in for a missing name. */
export const placeText = ({ zoneInfo, zoneName }: Located) =>
  [fullAddress(zoneInfo), zoneName, zoneInfo?.detailAddress].find(Boolean) ?? null

/** A place picked on the map. What was written about the former one, as a floor, stays. */
export function placeOnMap({ name, address, location }: PlaceResult, former: LocationInfo | null) {
  const { latitude, longitude } = location
  const detailAddress = former?.detailAddress ?? ''
  return LocationInfo.make({ name, address, lat: String(latitude), lon: String(longitude), detailAddress })
}
