import { watch } from 'vue'
import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { fetchCommunities } from '@/shared/community/communities'
import { currentCommunity } from '@/shared/community/currentCommunity'

/** A page about the current community, which reloads when the user chooses another one. */
export abstract class CommunityPageController<Content extends object> extends RouteAwareController {
  /** Null before the first load, and if the user belongs to no community. */
  communityId: string | null = null
  content = this.emptyContent()

  protected abstract emptyContent(): Content
  protected abstract fetchParts(communityId: string, content: Content): Promise<unknown>[]

  override onInit() {
    watch(
      () => currentCommunity.id,
      (id) => {
        if (id === this.communityId) return
        this.loadingStatus = QVLoadingStatus.loading
        void this.loadAndMarkCompleted()
      },
    )
  }

  protected override async load(ask: Ask) {
    const id = await this.findCommunity()
    if (id !== this.communityId) this.content = this.emptyContent()
    this.communityId = id
    if (id === null) return
    if (id !== currentCommunity.id) await currentCommunity.choose(id)
    await ask(() => loadParts(this.fetchParts(id, this.content)))
  }

  protected async findCommunity() {
    const communities = await fetchCommunities()
    const chosen = communities.find(({ id }) => id === currentCommunity.id)
    return (chosen ?? communities[0])?.id ?? null
  }

  protected override watches(): Marker[] {
    return [...super.watches(), 'activitiesAndUnions']
  }
}
