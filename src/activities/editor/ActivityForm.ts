import { NamedZone } from '@/booking/list/venueRequests'
import { parseIntOrNull, toDateTime } from '@/data/values'
import { withoutZeros } from '@/data/amounts'
import { RemoteMediaItem, type MediaGridItem } from '@/media/grids/mediaItems'
import type { PlaceResult } from '@/media/map/pickPlace'
import type { Activity } from '@/shared/activities/activityRecords'
import { LocationInfo } from '@/shared/locationInfo'
import { parsePrice } from '../parsePrice'

/** What the editor asks for, besides the description. */
export const emptyForm = () => ({
  pictures: [] as MediaGridItem[],
  name: '',
  price: '',
  people: '',
  start: null as Date | null,
  end: null as Date | null,
  /** Either a place on the map or a booked venue. */
  place: null as LocationInfo | null,
  venue: null as NamedZone | null,
})
export type ActivityForm = ReturnType<typeof emptyForm>

/** The form as it was left when the draft was saved. */
export function formOfDraft(draft: Activity): ActivityForm {
  const { zoneId, zoneName, zoneInfo } = draft
  const hasPlace = !zoneId && !!(zoneInfo?.name || zoneInfo?.address)
  return {
    pictures: draft.activityImgArr.map((address) => new RemoteMediaItem(address)),
    name: draft.activityName ?? '',
    price: withoutZeros(draft.price),
    people: draft.peoples === null ? '' : String(draft.peoples),
    start: toDateTime(draft.startTime),
    end: toDateTime(draft.endTime),
    place: hasPlace ? zoneInfo : null,
    venue: zoneId ? NamedZone.make({ id: zoneId, name: zoneName }) : null,
  }
}

/** What was written about the former place, as a floor, stays. */
export function placeOnMap({ name, address, location }: PlaceResult, former: LocationInfo | null) {
  const { latitude, longitude } = location
  const detailAddress = former?.detailAddress ?? ''
  return LocationInfo.make({ name, address, lat: String(latitude), lon: String(longitude), detailAddress })
}

const seconds = (time: Date | null) => time && String(Math.floor(time.getTime() / 1000))

/** What the server takes, with the pictures as they are stored. */
export function activityJson(form: ActivityForm, content: string, pictures: string[], draftId: string) {
  return {
    activityContent: content,
    activityImgArr: pictures,
    activityName: form.name,
    peoples: parseIntOrNull(form.people) ?? '',
    price: parsePrice(form.price) ?? '0',
    startTime: seconds(form.start),
    endTime: seconds(form.end),
    zone: form.place ?? LocationInfo.make(),
    zoneId: form.venue?.id ?? null,
    ...(draftId && { id: draftId, draftId }),
  }
}
