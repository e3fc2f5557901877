import { NamedZone } from '@/features/booking/list/venueRequests'
import { parseIntOrNull, toMoment } from '@/data/values'
import { withoutZeros } from '@/data/amounts'
import type { Activity } from '@/shared/activities/activityRecords'
import { LocationInfo } from '@/shared/locationInfo'
import { parsePrice } from '../parsePrice'

/** What the editor asks for besides pictures and texts. */
export const emptyForm = () => ({
  price: '',
  people: '',
  start: null as Date | null,
  end: null as Date | null,
  /** Either a place on the map or a booked venue. */
  place: null as LocationInfo | null,
  venue: null as NamedZone | null,
})
export type ActivityForm = ReturnType<typeof emptyForm>

/** As it was left when the draft was saved. */
export function formOfDraft(draft: Activity): ActivityForm {
  const { zoneId, zoneName, zoneInfo } = draft
  const { name, address, lat, lon } = zoneInfo ?? LocationInfo.make()
  const hasPlace = !zoneId && !!(name || address || (lat?.trim() && lon?.trim()))
  return {
    price: withoutZeros(draft.price),
    people: draft.peoples === null ? '' : String(draft.peoples),
    start: toMoment(draft.startTime),
    end: toMoment(draft.endTime),
    place: hasPlace ? zoneInfo : null,
    venue: zoneId ? NamedZone.make({ id: zoneId, name: zoneName }) : null,
  }
}

const seconds = (time: Date | null) => time && String(Math.floor(time.getTime() / 1000))

/** What the server takes besides pictures and texts. */
export function formJson(form: ActivityForm) {
  return {
    peoples: parseIntOrNull(form.people) ?? '',
    price: parsePrice(form.price) ?? '0',
    startTime: seconds(form.start),
    endTime: seconds(form.end),
    zone: form.place ?? LocationInfo.make(),
    zoneId: form.venue?.id ?? null,
  }
}
