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

/** What the user has and does in the current community. */
export class CommunityMineController extends CommunityPageController<OwnContent> {
  protected nothing() {
    return { joinedUnions: [], createdUnions: [], booked: CommunityBookedQuantity.make(), tasks: [] }
  }

  /** Only a link leads here before the home of the community has found it. */
  protected override async findCommunity() {
    return currentCommunity.id || ((await super.findCommunity()) ?? '')
  }

  /** What the user does elsewhere can finish a task. */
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
