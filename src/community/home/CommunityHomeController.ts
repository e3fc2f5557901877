/*
 * Loads the front page of the current community, and loads it again when another becomes current.
 * `load` first settles which community that is, then has `loadCommunityData` fill the parts of
 * `content`. `communityId` tells whose content is held, and so whether a change of
 * `currentCommunity` is news.
 */
import { watch } from 'vue'
import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { QVLoadingStatus } from '@/framework/enums'
import { fetchCommunities, type IdNameOption } from '@/shared/community/communities'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { fetchNoticeBoardList, type NoticeBoardItem } from '@/shared/notices'
import type { UnionInfo } from '@/unions/unionRecords'
import { fetchOwnUnions } from '@/unions/unionRequests'
import {
  CommunityBookedQuantity,
  fetchCommunityBookedQuantity,
  fetchCommunityRecommendData,
  type CommunityRecommendItem,
} from '../communityRequests'

/**
 * Makes new arrays at each call, so that two communities never share them.
 */
const nothing = () => ({
  unions: [] as UnionInfo[],
  picks: [] as CommunityRecommendItem[],
  booked: CommunityBookedQuantity.make(),
  notices: [] as NoticeBoardItem[],
})

/** The front page of the current community. */
export class CommunityHomeController extends RouteAwareController {
  private communities: IdNameOption[] = []
  /** None where the user belongs to no community. */
  communityId: string | null = null
  content = nothing()

  override onInit() {
    watch(
      () => currentCommunity.id,
      (id) => {
        // `load` sets `communityId` before it calls `choose`, so its own choice ends here and
        // doesn't start a second load.
        if (id === this.communityId) return
        this.loadingStatus = QVLoadingStatus.loading
        void this.loadAndMarkCompleted()
      },
    )
  }

  /** Without a choice of the user's it is the first of their communities. */
  protected override async load(ask: Ask) {
    const chosen = () => this.communities.find(({ id }) => id === currentCommunity.id)
    // The list is kept between loads and fetched again only if the current id isn't in it. If the
    // new list lacks it too, the first community takes over.
    if (!chosen()) this.communities = await fetchCommunities()
    const id = (chosen() ?? this.communities[0])?.id ?? null
    // A reload of the same community keeps its content on show until new answers arrive.
    if (id !== this.communityId) this.content = nothing()
    this.communityId = id
    if (!id) return
    if (id !== currentCommunity.id) await currentCommunity.choose(id)
    await ask(() => this.loadCommunityData(id))
  }

  private loadCommunityData(id: string) {
    // Answers go into the object held at the start. If `load` has replaced it for another
    // community by then, late ones land in the old object and don't show.
    const { content } = this
    return loadParts([
      fetchOwnUnions(id).then((unions) => (content.unions = unions)),
      fetchCommunityRecommendData(id).then((picks) => (content.picks = picks)),
      fetchCommunityBookedQuantity(id).then((booked) => (content.booked = booked)),
      fetchNoticeBoardList(id).then((notices) => (content.notices = notices)),
    ])
  }

  /**
   * Without the markers of the base class, this page would no longer watch for those changes.
   */
  protected override watches(): Marker[] {
    return [...super.watches(), 'activitiesAndUnions']
  }
}
