/*
 * Donates points to a union and reads its donation ranking. After a lost response,
 * `sendUnlessThere` uses `find` to look for the earlier donation before the same points are sent
 * again.
 */
import { apiPost } from '@/net/apiClient'
import { fetchPoints, isGain, PointsRank } from '@/features/points/points'
import { sendUnlessThere } from '@/framework/sendUnlessThere'

/** The user's records don't name the union, so they only prove the last donation. */
let lastUnionId = ''

export const donateUnionPoints = (unionId: string, points: number) =>
  sendUnlessThere<unknown>(['union points', unionId, points], {
    send() {
      // Set before sending, so that it is right even if the response is lost.
      lastUnionId = unionId
      return apiPost('/v2/unionsUser/donate', { data: { unionId, donatePoint: String(points) } })
    },
    async find(isNew) {
      if (unionId !== lastUnionId) return null
      const { list } = await fetchPoints()
      // Only a new outgoing record of exactly these points counts, so an older donation of the
      // same size proves nothing.
      return list?.find((record) => !isGain(record) && record.point === points && isNew(record.createTime))
    },
    question: `上次的${points}积分可能还在处理`,
    arrived: { title: `上次捐赠的${points}积分已提交`, again: '再捐一次' },
  })

export const fetchUnionDonateRank = (id: string) =>
  apiPost('/v2/unions/donateRank', { data: { id }, read: (json) => PointsRank.fromJson(json ?? {}) })
