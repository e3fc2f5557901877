import { watch } from 'vue'
import { getStoredUserId } from '@/data/storedKeys'
import { BaseController } from '@/framework/controllers/BaseController'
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

/** What the user has and does in the current community. */
export class CommunityMineController extends BaseController {
  joinedUnions: UnionInfo[] = []
  createdUnions: UnionInfo[] = []
  booked = CommunityBookedQuantity.make()
  tasks: CommunityTask[] = []

  override onInit() {
    watch(
      () => currentCommunity.id,
      () => {
        this.loadingStatus = QVLoadingStatus.loading
        void this.loadAndMarkCompleted()
      },
    )
  }

  protected override load() {
    const { id } = currentCommunity
    return loadParts([
      fetchJoinedUnions(id).then((unions) => (this.joinedUnions = unions)),
      fetchCreatedUnions(id, getStoredUserId()).then((unions) => (this.createdUnions = unions)),
      fetchCommunityBookedQuantity(id).then((booked) => (this.booked = booked)),
      fetchCommunityTasks(id).then((tasks) => (this.tasks = tasks)),
    ])
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
