import { watch } from 'vue'
import { getStoredUserId } from '@/data/storedKeys'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { QVLoadingStatus } from '@/framework/enums'
import { currentCommunity } from '@/shared/community/currentCommunity'
import type { UnionInfo } from '@/unions/unionRecords'
import { fetchCreatedUnions, fetchJoinedUnions } from '@/unions/unionRequests'
import {
  CommunityBookedQuantity,
  fetchCommunityBookedQuantity,
  fetchCommunityTasks,
  type CommunityTask,
} from '../communityRequests'

const nothing = () => ({
  joinedUnions: [] as UnionInfo[],
  createdUnions: [] as UnionInfo[],
  booked: CommunityBookedQuantity.make(),
  tasks: [] as CommunityTask[],
})

/** What the user has and does in the current community. */
export class CommunityMineController extends RouteAwareController {
  content = nothing()

  override onInit() {
    watch(
      () => currentCommunity.id,
      () => {
        this.content = nothing()
        this.loadingStatus = QVLoadingStatus.loading
        void this.loadAndMarkCompleted()
      },
    )
  }

  protected override load() {
    const { id } = currentCommunity
    const { content } = this
    return loadParts([
      fetchJoinedUnions(id).then((unions) => (content.joinedUnions = unions)),
      fetchCreatedUnions(id, getStoredUserId()).then((unions) => (content.createdUnions = unions)),
      fetchCommunityBookedQuantity(id).then((booked) => (content.booked = booked)),
      fetchCommunityTasks(id).then((tasks) => (content.tasks = tasks)),
    ])
  }

  protected override watches(): Marker[] {
    return [...super.watches(), 'activitiesAndUnions']
  }
}
