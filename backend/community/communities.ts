import type { Feature } from '../feature.ts'

const communities = [
  { id: '1', name: '澄川里社区' },
  { id: '2', name: '东城花园' },
  { id: '3', name: '滨江壹号公馆（二期）社区服务中心' },
]

const keywords = [
  { id: '1', keyword: '羽毛球场', type: 1, url: 'vorneluser://page/zoneDetail?zoneId=1' },
  { id: '2', keyword: '社区羽毛球公益课', type: 2, url: 'vorneluser://page/schoolDetail?learnId=1' },
  { id: '3', keyword: '我的订单', type: 3, url: 'vorneluser://page/myOrder' },
  { id: '4', keyword: '工会活动报名', type: 4, url: 'vorneluser://page/unionsList' },
]

export const community: Feature = {
  routes: {
    'GET /v1/community/queryCommunityInfo': () => communities,
    'GET /v1/community/queryKeywordSearch': ({ query }) =>
      keywords.filter(({ keyword }) => keyword.includes(query.keyword)),
  },
  links: { 社区: '/communityHome' },
}
