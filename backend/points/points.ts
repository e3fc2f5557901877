import { neighbours } from '../account/people.ts'
import { signedIn, type Routes } from '../routes.ts'

const records = [
  { type: 1, point: 20, remark: '每日签到' },
  { type: 1, point: 300, remark: '参加“澄川里河道清洁日”志愿服务，服务时长三小时，获得双倍积分奖励' },
  { type: 2, point: 150, remark: '兑换社区咖啡馆饮品券' },
  { type: 1, point: 10, remark: '发布动态' },
  { type: 1, point: 600, remark: '完成羽毛球初级班全部课程' },
  { type: 2, point: 100, remark: '捐赠给“旧书新读”读书会' },
  { type: 1, point: 600, remark: '新邻居入住礼' },
]

export const myPoint = records.reduce((sum, { type, point }) => sum + (type === 1 ? point : -point), 0)

const pointsOf = (rank: number) => 5200 - 380 * rank

export const pointRoutes: Routes = {
  'GET /v1/user/wallet/point/info': (call) => {
    const { userId, nickName: userName } = signedIn(call)
    const list = records.map((record, index) => ({
      ...record,
      userPointId: records.length - index,
      userId,
      userName,
      typeName: record.type === 1 ? '获得' : '使用',
      createTime: `2026-12-${28 - 3 * index} 09:3${index}:12`,
    }))
    return { myPoint, list }
  },
  /** The user comes among the neighbours by their points. */
  'GET /v1/user/wallet/point/rank': (call) => {
    const { nickName, avatarUrl } = signedIn(call)
    const others = neighbours.map(({ nickName, avatarUrl }, index) => ({
      nickName,
      avatarUrl,
      point: pointsOf(index + 1),
    }))
    const list = [...others, { nickName, avatarUrl, point: myPoint }]
      .sort((a, b) => b.point - a.point)
      .map((row, index) => ({ ...row, rank: index + 1 }))
    const myRank = String(list.find((row) => row.point === myPoint)?.rank)
    return { list, count: list.length, myRank, myNickName: nickName, myAvatarUrl: avatarUrl }
  },
}
