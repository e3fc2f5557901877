import { apiGet } from '@/net/apiClient'
import { id, lenient, listOrNone, record, text, whole, type RecordOf } from '@/data/records'

export const PointRecord = record({
  userPointId: whole,
  userId: id,
  userName: text,
  type: whole,
  typeName: text,
  /** Always positive. */
  point: whole,
  userPoint: whole,
  remark: text,
  createTime: text,
})
export type PointRecord = RecordOf<typeof PointRecord>

export const isGain = ({ type }: PointRecord) => type === 1

export const PointsInfo = record({ myPoint: whole, list: listOrNone(PointRecord) })

export const PointsRankRow = record({
  rank: lenient(whole),
  point: lenient(whole),
  nickName: lenient(text),
  avatarUrl: lenient(text),
  unionsAuth: lenient(text),
})
export type PointsRankRow = RecordOf<typeof PointsRankRow>

/** Of all users, or of the members of a union. */
export const PointsRank = record({
  list: listOrNone(PointsRankRow),
  count: lenient(whole),
  myRank: lenient(text),
  myNickName: lenient(text),
  myAvatarUrl: lenient(text),
})

export const fetchPoints = () => apiGet('/v1/user/wallet/point/info', { read: PointsInfo })
export const fetchPointsRank = () => apiGet('/v1/user/wallet/point/rank', { read: PointsRank })
