/*
 * Converts an activity between the server's record and the entries of the editor's form. The form
 * keeps numbers as text and times as dates, so that unfinished input can be held. entriesOf fills
 * the form from a record, and entriesJson builds the request from the form.
 */
import { withDecimal } from '@/data/amounts'
import { parseServerTime } from '@/data/dates'
import { parseNumber, parseInteger } from '@/data/parsing'
import { EditorPicture } from '@/media/grids/EditorPicture'
import type { Activity } from '@/shared/activities/activityRecords'
import { LocationInfo } from '@/shared/locationInfo'

export const emptyEntries = () => ({
  title: '',
  content: '',
  pictures: [] as EditorPicture[],
  start: null as Date | null,
  end: null as Date | null,
  place: LocationInfo.make() as LocationInfo | null,
  price: '',
  people: '',
})
type ActivityEntries = ReturnType<typeof emptyEntries>

/**
 * A missing price or number of people becomes an empty field, while 0 stays visible. A price of 20
 * is shown as "20.0".
 */
export const entriesOf = (activity: Activity): ActivityEntries => ({
  title: activity.activityName ?? '',
  content: activity.activityContent ?? '',
  pictures: activity.activityImgArr.map((address) => EditorPicture.stored(address)),
  start: parseServerTime(activity.startTime),
  end: parseServerTime(activity.endTime),
  place: activity.zoneInfo,
  price: activity.price === null ? '' : withDecimal(activity.price),
  people: activity.peoples === null ? '' : String(activity.peoples),
})

/**
 * Whole seconds since 1970, or an empty string if no time is set: 1500 milliseconds give 1.
 */
const seconds = (time: Date | null) => (time ? Math.floor(time.getTime() / 1000) : '')

/**
 * The pictures come as a separate argument, because the entries hold editor pictures and the
 * request needs their URLs. Text that can't be parsed is sent as an empty number of people or a
 * price of "0".
 */
export const entriesJson = (entries: ActivityEntries, pictures: string[]) => ({
  activityContent: entries.content,
  activityImgArr: pictures,
  activityName: entries.title,
  peoples: parseInteger(entries.people) ?? '',
  price: parseNumber(entries.price) ?? '0',
  startTime: seconds(entries.start),
  endTime: seconds(entries.end),
  zone: entries.place,
})
