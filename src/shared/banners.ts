import type { BannerListType } from '@/framework/enums'
import type { MemberOf } from '@/data/enumeration'
import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { id, list, record, text, whole, type RecordOf } from '@/data/records'

export const Banner = record({
  ...authorship,
  bannerImg: text,
  bannerName: text,
  businessId: id,
  category: whole,
  id,
  sort: whole,
  state: whole,
  type: whole,
  url: text,
})
export type Banner = RecordOf<typeof Banner>

const bannerPath = '/v1/banner/list'

/** The banners of one part of the app; `cache` as of `apiPost`. */
export const fetchBannerList = (type: MemberOf<typeof BannerListType>, cache?: 'keep' | 'only') =>
  apiPost(bannerPath, {
    data: { category: type.value },
    cache,
    cacheKey: `${bannerPath}${type.value}`,
    read: list(Banner).read,
  })
