import { lenientAuthorship } from '@/data/authorship'
import { each, lenient, real, record, text, whole, type RecordOf } from '@/data/records'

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
    /** Time of the sign-in or sign-out. */
    'workPeriod',
    'workPeriodEnd',
    'workPeriodStart',
  ),
  /** 1 if `stateName` has a remark to show, such as being late. */
  state: lenient(whole),
  ...each(lenient(whole), 'auditStatus', 'type', 'workDuration'),
})
export type VolunteerSignRecord = RecordOf<typeof VolunteerSignRecord>

const signs = { signIn: VolunteerSignRecord, signOut: VolunteerSignRecord }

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
    /** In metres. */
    'radius',
    'startTime',
  ),
  serviceTime: lenient(real),
})
export type VolunteerTodaySign = RecordOf<typeof VolunteerTodaySign>

export const VolunteerSignDay = record({ projectId: lenient(text), ...signs })
export type VolunteerSignDay = RecordOf<typeof VolunteerSignDay>
