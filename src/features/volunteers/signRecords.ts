import { lenientAuthorship } from '@/data/authorship'
import { each, lenient, real, record, text, whole, type RecordOf } from '@/data/records'

/** One sign-in or one sign-out. */
export const VolunteerSignRecord = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'address',
    'auditRemark',
    'groupId',
    'id',
    'latitude',
    'longitude',
    'projectId',
    'projectName',
    'signDate',
    'stateName',
    'volunteerId',
    'volunteerName',
    /** When it was made, as a text to show. */
    'workPeriod',
    'workPeriodEnd',
    'workPeriodStart',
  ),
  /** 1: there is something to say about it, which `stateName` does. */
  state: lenient(whole),
  ...each(lenient(whole), 'auditStatus', 'type', 'workDuration'),
})
export type VolunteerSignRecord = RecordOf<typeof VolunteerSignRecord>

const signs = { signIn: VolunteerSignRecord, signOut: VolunteerSignRecord }

/** Today's project, the place where one signs for it, and what has been signed. */
export const VolunteerTodaySign = record({
  ...lenientAuthorship,
  ...signs,
  ...each(
    lenient(text),
    'businessName',
    'businessSubName',
    'endTime',
    'id',
    'latitude',
    'longitude',
    /** How far from the place one may be, in metres. */
    'radius',
    'startTime',
  ),
  serviceTime: lenient(real),
})
export type VolunteerTodaySign = RecordOf<typeof VolunteerTodaySign>

/** What has been signed for one project on one day. */
export const VolunteerSignDay = record({ projectId: lenient(text), ...signs })
export type VolunteerSignDay = RecordOf<typeof VolunteerSignDay>
