import { isSameJson } from '@/data/decodeJson'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { getStoredUserId } from '@/data/storedKeys'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import type { UnionEquity, UnionInfo } from '../../unionRecords'
import { fetchCreatedUnions, fetchUnionDetail } from '../../unionRequests'

export interface UnionJson {
  name: string
  communityId: string | null
  description: string
  icon: string | null
  licenseImg: string | null
  unionsEquityList: UnionEquity[]
}

export const updateUnion = (union: UnionJson & { id: string }) =>
  apiPost('/v2/unions/update', { data: union, repeatable: true }).finally(markActivitiesAndUnionsChanged)

type Written = Pick<UnionInfo, 'name' | 'description' | 'icon' | 'licenseImg' | 'unionsEquityList'>

const contentOf = ({ name, description, icon, licenseImg, unionsEquityList: rights }: Written) => [
  name,
  description ?? '',
  storedNames(icon),
  storedNames(licenseImg),
  rights.map((right) => [right.name, right.description]),
]

export function foundUnion(union: UnionJson) {
  const content = contentOf(union)
  return sendUnlessThere<unknown>(['union', content], {
    send: () => apiPost('/v2/unions/save', { data: union }),
    async find(isNew, ask) {
      const own = await fetchCreatedUnions(union.communityId ?? '', getStoredUserId())
      const recent = own.filter(({ name, createTime }) => name === union.name && isNew(createTime))
      const details = await Promise.all(recent.map(({ id }) => ask(() => fetchUnionDetail(id ?? ''))))
      return details.find((founded) => isSameJson(contentOf(founded), content))
    },
  }).finally(markActivitiesAndUnionsChanged)
}
