import { neighbours } from '../account/people.ts'

const titles = [
  '周六羽毛球双打',
  '河道清洁志愿日',
  '旧物交换市集',
  '亲子陶艺下午',
  '给独居老人送一顿热饭，也陪他们说说话：澄川里邻里互助计划第十二期招募',
  '露天电影《城南旧事》',
]
const [publicWelfare, ordinary] = [2, 1]

/** Everybody organises some; those with an odd number are for the good of all. */
const samples = neighbours.flatMap(({ userId, nickName, avatarUrl }, person) =>
  titles.slice(person % 3, (person % 3) + 4).map((activityName, index) => ({
    id: `${userId}-${index + 1}`,
    activityName,
    indexImg: `/api/picture/1029x450-activity${index}`,
    activityImgArr: [1, 2, 3].map((picture) => `/api/picture/750x750-activity${index}-${picture}`),
    businessType: titles.indexOf(activityName) % 2 ? publicWelfare : ordinary,
    userId,
    publisher: { nickName, avatarUrl },
    state: 2,
    showState: '报名中',
    showStateCode: 2,
    timeFormat: '周六 14:00-16:00',
    showFormatTime: '周六 14:00',
    zone: { name: '中心广场', address: '澄川路 846 号', tags: index % 2 ? '' : '户外,免费停车' },
  })),
)

export const activitiesOf = ({ userId }: { userId?: string }) =>
  samples.filter((activity) => !userId || activity.userId === userId)
