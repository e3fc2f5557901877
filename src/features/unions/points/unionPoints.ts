import { apiPost } from '@/net/apiClient'
import { PointsRank } from '@/features/points/points'

export const donateUnionPoints = (unionId: string, points: number) =>
  apiPost('/v2/unionsUser/donate', { data: { unionId, donatePoint: String(points) } })

/** The members, whoever has given the most first. */
export const fetchUnionDonateRank = (id: string) =>
  apiPost('/v2/unions/donateRank', { data: { id }, read: (json) => PointsRank.fromJson(json ?? {}) })
