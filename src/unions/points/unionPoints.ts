import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { PointsRank } from '@/points/points'

export async function donateUnionPoints(unionId: string, points: number) {
  await apiPost('/v2/unionsUser/donate', { data: { unionId, donatePoint: String(points) } })
  markActivitiesAndUnionsChanged()
}

/** The members, whoever has given the most first. */
export const fetchUnionDonateRank = (id: string) =>
  apiPost('/v2/unions/donateRank', { data: { id }, read: (json) => PointsRank.fromJson(json ?? {}) })
