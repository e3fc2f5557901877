import { apiPost } from '@/net/apiClient'
import { PointsRank } from '@/features/points/points'
import { sendOnce } from '@/framework/sendOnce'
import { fetchUnionDetail } from '../unionRequests'

/** The union tells only what it has from the user in all, so after a lost answer they decide. */
export const donateUnionPoints = (unionId: string, points: number) =>
  sendOnce<unknown>({
    thing: `points for union ${unionId}`,
    content: points,
    send: () => apiPost('/v2/unionsUser/donate', { data: { unionId, donatePoint: String(points) } }),
    look: async () => {
      const given = (await fetchUnionDetail(unionId)).unionsUser?.userPoint
      return given ? [{ says: `你共向工会捐赠了${given}积分` }] : []
    },
    again: `再捐赠${points}积分`,
  })

/** The members, whoever has given the most first. */
export const fetchUnionDonateRank = (id: string) =>
  apiPost('/v2/unions/donateRank', { data: { id }, read: (json) => PointsRank.fromJson(json ?? {}) })
