import { each, lenient, lenientList, readOnly, record, text, type RecordOf, type Rule } from '@/data/records'
import { apiGet, apiPost } from '@/net/apiClient'

/** The server takes "" for a résumé that it has yet to give an id. */
const ownId: Rule<string | null> = { ...lenient(text), write: (held) => held ?? '' }

/** What a volunteer tells of themselves. */
export const VolunteerInfo = record({
  ...each(
    lenient(text),
    /** The address of a file, as PDF or Word. */
    'annex',
    'avatar',
    /** "1990-05-01". */
    'birthday',
    'experience',
  ),
  id: ownId,
  ...each(lenient(text), 'intro', 'name'),
  /** The experiences as a volunteer. */
  expList: lenientList(text),
  updateTime: readOnly(lenient(text)),
})
export type VolunteerInfo = RecordOf<typeof VolunteerInfo>

/** The user's own; null as long as there is none. */
export const fetchVolunteerInfo = () => apiGet('/v1/volunteer/info', { read: VolunteerInfo.read })

export const saveVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/save', { data: resume, showLoading: true })

export const updateVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/update', { data: resume, showLoading: true })
