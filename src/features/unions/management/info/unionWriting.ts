import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { sendOnce } from '@/framework/sendOnce'
import type { UnionEquity, UnionInfo } from '../../unionRecords'
import { fetchCreatedUnions, fetchUnionDetail } from '../../unionRequests'

/** A union as the server takes it; one that it knows has an id. */
export interface UnionJson {
  name: string
  communityId: string | null
  description: string
  icon: string | null
  licenseImg: string | null
  unionsEquityList: UnionEquity[]
  id?: string
}

/** Also without an answer it may have arrived. */
const send = (action: string) => (union: UnionJson) =>
  apiPost(`/v2/unions/${action}`, { data: union }).finally(markActivitiesAndUnionsChanged)
const saveUnion = send('save')
export const updateUnion = send('update')

type Written = Pick<UnionInfo, 'name' | 'description' | 'icon' | 'licenseImg' | 'unionsEquityList'>

/** What tells a union from others, as it is sent and as the server has it. */
const contentOf = ({ name, description, icon, licenseImg, unionsEquityList: rights }: Written) => [
  ...[name, description ?? '', storedNames(icon), storedNames(licenseImg)],
  rights.map((right) => [right.name, right.description]),
]

/** Founds a union once, however often it is tried. */
export const foundUnion = (union: UnionJson) =>
  sendOnce<unknown>({
    thing: 'union',
    content: contentOf(union),
    send: () => saveUnion(union),
    look: async () => {
      const own = await fetchCreatedUnions(union.communityId ?? '', getStoredUserId())
      const founded = await Promise.all(own.map(({ id }) => fetchUnionDetail(id ?? '')))
      return founded.map((own) => ({
        content: contentOf(own),
        createTime: own.createTime,
        answer: own.id,
        says: `工会${quoted(own.name)}刚才已经创建`,
      }))
    },
    change: (id) => updateUnion({ ...union, id: id as string }),
  })
