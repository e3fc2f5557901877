import { fetchNoticeBoardList, type NoticeBoardItem } from '@/shared/notices'
import type { UnionInfo } from '@/features/unions/unionRecords'
import { fetchOwnUnions } from '@/features/unions/unionRequests'
import { CommunityPageController } from '../CommunityPageController'
import {
  CommunityBookedQuantity,
  fetchCommunityBookedQuantity,
  fetchCommunityRecommendData,
  type CommunityRecommendItem,
} from '../communityRequests'

interface HomeContent {
  unions: UnionInfo[]
  picks: CommunityRecommendItem[]
  booked: CommunityBookedQuantity
  notices: NoticeBoardItem[]
}

export class CommunityHomeController extends CommunityPageController<HomeContent> {
  protected emptyContent() {
    return { unions: [], picks: [], booked: CommunityBookedQuantity.make(), notices: [] }
  }

  protected fetchParts(id: string, content: HomeContent) {
    return [
      fetchOwnUnions(id).then((unions) => (content.unions = unions)),
      fetchCommunityRecommendData(id).then((picks) => (content.picks = picks)),
      fetchCommunityBookedQuantity(id).then((booked) => (content.booked = booked)),
      fetchNoticeBoardList(id).then((notices) => (content.notices = notices)),
    ]
  }
}
