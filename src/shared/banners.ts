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

export const BannerListType = { rest: 1, mall: 2, posts: 4, zone: 5, community: 6 } as const

const bannerPath = '/v1/banner/list'

export const fetchBannerList = (category: number, cache?: 'keep' | 'only') =>
  apiPost(bannerPath, {
    data: { category },
    openToGuests: true,
    cache,
    cacheKey: `${bannerPath}${category}`,
    read: list(Banner).read,
  })
