import { lenient, record, text, type RecordOf, type Rule } from '@/data/records'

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
