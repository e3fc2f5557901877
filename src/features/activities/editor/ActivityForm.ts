import { NamedZone } from '@/features/booking/list/venueRequests'
import { parseServerTime } from '@/data/dates'
import { parseInteger } from '@/data/parsing'
import { withoutZeros } from '@/data/amounts'
import type { Activity } from '@/shared/activities/activityRecords'
import { LocationInfo } from '@/shared/locationInfo'
import { parsePrice } from '../parsePrice'

export const emptyForm = () => ({
  price: '',
  people: '',
  start: null as Date | null,
  end: null as Date | null,
  /** Only one of place and venue is set. */
  place: null as LocationInfo | null,
  venue: null as NamedZone | null,
})
export type ActivityForm = ReturnType<typeof emptyForm>

export function formOfDraft(draft: Activity): ActivityForm {
  const { zoneId, zoneName, zoneInfo } = draft
  const { name, address, lat, lon } = zoneInfo ?? LocationInfo.make()
  const hasPlace = !zoneId && !!(name || address || (lat?.trim() && lon?.trim()))
  return {
    price: withoutZeros(draft.price),
    people: draft.peoples === null ? '' : String(draft.peoples),
    start: parseServerTime(draft.startTime),
    end: parseServerTime(draft.endTime),
    place: hasPlace ? zoneInfo : null,
    venue: zoneId ? NamedZone.make({ id: zoneId, name: zoneName }) : null,
  }
}

const seconds = (time: Date | null) => time && String(Math.floor(time.getTime() / 1000))

export function formJson(form: ActivityForm) {
  return {
    peoples: parseInteger(form.people) ?? '',
    price: parsePrice(form.price) ?? '0',
    startTime: seconds(form.start),
    endTime: seconds(form.end),
    zone: form.place ?? LocationInfo.make(),
    zoneId: form.venue?.id ?? null,
  }
}
