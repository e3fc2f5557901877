import { each, lenient, lenientList, readOnly, record, text, type RecordOf, type Rule } from '@/data/records'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { storedNames } from '@/media/upload/storedNames'
import { apiGet, apiPost } from '@/net/apiClient'
import { sendOnce } from '@/framework/sendOnce'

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

/** Registering can bring points. */
export const saveVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/save', { data: resume, showLoading: true }).finally(markUserInfoChanged)

export const updateVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/update', { data: resume, showLoading: true })

/** What tells a résumé from another version of it. */
const contentOf = ({ name, avatar, birthday, intro, expList, annex }: VolunteerInfo) => [
  ...[name, birthday ?? '', intro ?? '', expList],
  ...[storedNames(avatar), storedNames(annex)],
]

/** Nobody has two: where an earlier version has arrived, or one from another phone, only that can be changed. */
export const saveFirstResume = (resume: VolunteerInfo) =>
  sendOnce<unknown>({
    thing: 'résumé',
    content: contentOf(resume),
    isSingle: true,
    send: () => saveVolunteerInfo(resume),
    look: async () => {
      const stored = await fetchVolunteerInfo()
      return stored
        ? [{ content: contentOf(stored), answer: stored.id, says: `你已有一份简历：${stored.name}` }]
        : []
    },
    change: (id) => updateVolunteerInfo({ ...resume, id: id as string }),
  })
