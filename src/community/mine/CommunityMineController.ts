/*
 * Loads the user's unions, bookings and tasks in the current community, and starts over when
 * another community is chosen. `load` settles the id and makes it current if it wasn't, then
 * `loadCommunityData` requests the parts side by side. Each answer is put into `content` by
 * itself.
 */
import { watch } from 'vue'
import { getStoredUserId } from '@/data/storedKeys'
import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { QVLoadingStatus } from '@/framework/enums'
import { fetchCommunities } from '@/shared/community/communities'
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
  private communityId = ''
  content = nothing()

  override onInit() {
    watch(
      () => currentCommunity.id,
      (id) => {
        // The id is already the same when `load` itself has made the choice, so that doesn't set
        // off another load.
        if (id === this.communityId) return
        // Has to happen here, as `load` leaves the content alone: the former community's unions
        // and tasks would otherwise stay until the new answers come.
        this.content = nothing()
        this.loadingStatus = QVLoadingStatus.loading
        void this.loadAndMarkCompleted()
      },
    )
  }

  /** A link can lead here before a community was chosen: then it is the user's first. */
  protected override async load(ask: Ask) {
    // The communities are fetched only if none is current, so a usual load goes without that
    // request.
    const id = currentCommunity.id || (await fetchCommunities())[0]?.id || ''
    this.communityId = id
    if (id !== currentCommunity.id) await currentCommunity.choose(id)
    await ask(() => this.loadCommunityData(id))
  }

  private loadCommunityData(id: string) {
    // Keeps hold of the present object, so that answers arriving after a switch fill the discarded
    // one and not the new community's.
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
