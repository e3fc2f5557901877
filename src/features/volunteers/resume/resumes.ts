import { isSameJson } from '@/data/decodeJson'
import { each, lenient, lenientList, readOnly, record, text, type RecordOf, type Rule } from '@/data/records'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { storedNames } from '@/media/upload/storedNames'
import { apiGet, apiPost } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'

/** The server expects "" as the id of a new résumé. */
const ownId: Rule<string | null> = { ...lenient(text), write: (held) => held ?? '' }

export const VolunteerInfo = record({
  ...each(
    lenient(text),
    /** URL of a PDF or Word file. */
    'annex',
    'avatar',
    /** Such as "1990-05-01". */
    'birthday',
    'experience',
  ),
  id: ownId,
  ...each(lenient(text), 'intro', 'name'),
  expList: lenientList(text),
  updateTime: readOnly(lenient(text)),
})
export type VolunteerInfo = RecordOf<typeof VolunteerInfo>

/** In quotation marks, shortened to 16 characters. */
const quoted = (text: string | null) => `“${(text ?? '').trim().replace(/^(.{16}).{2,}$/su, '$1…')}”`

export const fetchVolunteerInfo = () => apiGet('/v1/volunteer/info', { read: VolunteerInfo.read })

/** Registering can earn points. */
export const saveVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/save', { data: resume, showLoading: true }).finally(markUserInfoChanged)

export const updateVolunteerInfo = (resume: VolunteerInfo) =>
  apiPost('/v1/volunteer/update', { data: resume, showLoading: true, repeatable: true })

const contentOf = ({ name, avatar, birthday, intro, expList, annex }: VolunteerInfo) => [
  name,
  birthday ?? '',
  intro ?? '',
  expList,
  storedNames(avatar),
  storedNames(annex),
]

/** A user has one résumé at most. If another phone has saved one meanwhile, the user can replace it. */
export async function saveFirstResume(resume: VolunteerInfo) {
  try {
    await sendUnlessThere<unknown>(['résumé', contentOf(resume)], {
      send: () => saveVolunteerInfo(resume),
      async find() {
        const stored = await fetchVolunteerInfo()
        return stored && isSameJson(contentOf(stored), contentOf(resume)) && stored
      },
    })
  } catch (error) {
    const stored = error instanceof ApiRefusal && (await fetchVolunteerInfo())
    if (!stored) throw error
    const question = `你已有一份简历${quoted(stored.name)}，要替换吗？`
    if (!(await showConfirmDialog(question, { confirmText: '替换' }))) throw error
    await updateVolunteerInfo({ ...resume, id: stored.id })
  }
}
