import { lenientList, readOnly, record, text, type RecordOf, type Rule } from '@/data/records'
import { apiGet, apiPost } from '@/net/apiClient'
import { words } from '../volunteerFields'

/** The server takes "" for a résumé that it has yet to give an id. */
const ownId: Rule<string | null> = { ...words, write: (held) => held ?? '' }

/** What a volunteer tells of themselves. */
export const VolunteerInfo = record({
  /** The address of a file, as PDF or Word. */
  annex: words,
  avatar: words,
  /** "1990-05-01". */
  birthday: words,
  experience: words,
  id: ownId,
  intro: words,
  name: words,
  /** The experiences as a volunteer. */
  expList: lenientList(text),
  updateTime: readOnly(words),
})
export type VolunteerInfo = RecordOf<typeof VolunteerInfo>

/** The user's own; null as long as there is none. */
export const fetchVolunteerInfo = () => apiGet('/v1/volunteer/info', { read: VolunteerInfo.read })

export const saveVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/save', { data: resume, showLoading: true })

export const updateVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/update', { data: resume, showLoading: true })
