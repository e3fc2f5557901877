import { lenientAuthorship } from '@/data/authorship'
import { lenient, real, record, type RecordOf } from '@/data/records'
import { number, words } from './volunteerFields'

/** One sign-in or one sign-out. */
export const VolunteerSignRecord = record({
  ...lenientAuthorship,
  address: words,
  auditRemark: words,
  auditStatus: number,
  groupId: words,
  id: words,
  latitude: words,
  longitude: words,
  projectId: words,
  projectName: words,
  signDate: words,
  /** 1: there is something to say about it, which `stateName` does. */
  state: number,
  stateName: words,
  type: number,
  volunteerId: words,
  volunteerName: words,
  workDuration: number,
  /** When it was made, as a text to show. */
  workPeriod: words,
  workPeriodEnd: words,
  workPeriodStart: words,
})
export type VolunteerSignRecord = RecordOf<typeof VolunteerSignRecord>

const signs = { signIn: VolunteerSignRecord, signOut: VolunteerSignRecord }

/** Today's project, the place where one signs for it, and what has been signed. */
export const VolunteerTodaySign = record({
  ...lenientAuthorship,
  ...signs,
  businessName: words,
  businessSubName: words,
  endTime: words,
  id: words,
  latitude: words,
  longitude: words,
  /** How far from the place one may be, in metres. */
  radius: words,
  serviceTime: lenient(real),
  startTime: words,
})
export type VolunteerTodaySign = RecordOf<typeof VolunteerTodaySign>

/** What has been signed for one project on one day. */
export const VolunteerSignDay = record({ projectId: words, ...signs })
export type VolunteerSignDay = RecordOf<typeof VolunteerSignDay>
