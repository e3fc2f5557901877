import type { Marker } from '@/framework/controllers/dataChanged'
import { getStoredUserId } from '@/data/storedKeys'
import { currentCommunity } from '@/shared/community/currentCommunity'
import type { UnionInfo } from '@/features/unions/unionRecords'
import { fetchCreatedUnions, fetchJoinedUnions } from '@/features/unions/unionRequests'
import { CommunityPageController } from '../CommunityPageController'
import {
  CommunityBookedQuantity,
  fetchCommunityBookedQuantity,
  fetchCommunityTasks,
  type CommunityTask,
} from '../communityRequests'

interface OwnContent {
  joinedUnions: UnionInfo[]
  createdUnions: UnionInfo[]
  booked: CommunityBookedQuantity
  tasks: CommunityTask[]
}

export class CommunityMineController extends CommunityPageController<OwnContent> {
  protected emptyContent() {
    return { joinedUnions: [], createdUnions: [], booked: CommunityBookedQuantity.make(), tasks: [] }
  }

  /** No community is chosen yet if a link opened this page before the community's home page. */
  protected override async findCommunity() {
    return currentCommunity.id || ((await super.findCommunity()) ?? '')
  }

  /** Actions on other pages can finish a task. */
  protected override watches(): Marker[] {
    return [...super.watches(), 'userInfo']
  }

  protected fetchParts(id: string, content: OwnContent) {
    return [
      fetchJoinedUnions(id).then((unions) => (content.joinedUnions = unions)),
      fetchCreatedUnions(id, getStoredUserId()).then((unions) => (content.createdUnions = unions)),
      fetchCommunityBookedQuantity(id).then((booked) => (content.booked = booked)),
      fetchCommunityTasks(id).then((tasks) => (content.tasks = tasks)),
    ]
  }
}
