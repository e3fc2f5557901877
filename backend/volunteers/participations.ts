/*
 * Lists the volunteer activities of the signed-in user and adds up their hours. Coming ones are
 * made from orders, past ones are generated for known people, and both routes use the same joined
 * list.
 */
import { isKnown } from '../account/people.ts'
import { ordersOf } from '../orders/orders.ts'
import { pageOf, signedIn, type Call, type Routes } from '../routes.ts'

const dayText = (daysAgo: number) => new Date(Date.now() - daysAgo * 86_400_000).toLocaleDateString('sv')

function participationsOf(call: Call) {
  const orders = ordersOf(call.world, signedIn(call)).filter(
    ({ details, status }) => details.businessType === 2 && status === 2,
  )
  const coming = orders.map(({ id, orderNo, details }) => ({
    id,
    businessId: details.activityId,
    businessName: details.activityName,
    businessCoverImg: details.activityImg,
    holdingTime: details.holdingTime,
    status: '待参加',
    serviceTime: null,
    orderNo,
  }))
  // Weekly activities counted back from three days ago: index 0 is 3 days old, index 1 is 10.
  // Indexes 3, 8 and 13 have no status. Seven entries of 2.5 hours and seven of 3 give 38.5 hours
  // in total, and coming ones add nothing.
  const past = Array.from({ length: isKnown(signedIn(call).userId) ? 14 : 0 }, (_, index) => ({
    id: `past${index}`,
    businessId: '4',
    businessName: index
      ? `河岸清洁志愿行动（第 ${24 - index} 期）`
      : '河岸清洁志愿行动与护河知识小课堂（第 24 期，与滨江小学联合举办）',
    businessCoverImg: `/api/picture/1125x750-volunteers${index}`,
    holdingTime: `${dayText(index * 7 + 3)} 08:00-11:00`,
    status: index % 5 === 3 ? null : '已完成',
    serviceTime: index % 2 ? 3 : 2.5,
    orderNo: orders.at(-1)?.orderNo ?? null,
  }))
  return [...coming, ...past]
}

export const participationRoutes: Routes = {
  'POST /v2/volunteer/participation/business/page': (call) => pageOf(participationsOf(call), call.body),
  'GET /v2/volunteer/participation/business/getTotalDuration': (call) => ({
    totalDuration: participationsOf(call).reduce((sum, { serviceTime }) => sum + (serviceTime ?? 0), 0),
    activityLinkUrl: 'vorneluser://page/customPublishCourse',
  }),
}
