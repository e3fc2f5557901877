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
  [place?.address, place?.detailAddress].join('') || null

/** A place picked on the map. What was written about the former one, as a floor, stays. */
export function placeOnMap({ name, address, location }: PlaceResult, former: LocationInfo | null) {
  const { latitude, longitude } = location
  const detailAddress = former?.detailAddress ?? ''
  return LocationInfo.make({ name, address, lat: String(latitude), lon: String(longitude), detailAddress })
}
