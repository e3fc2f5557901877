import { BaseController } from '@/framework/controllers/BaseController'
import { readCurrentCommunityId, storeCurrentCommunityId } from '@/data/storedKeys'
import { fetchCommunities, type IdNameOption } from '../communities'

/** The user's communities, and which one the app is about. */
export class CommunityPickerController extends BaseController {
  communities: IdNameOption[] = []
  selected: IdNameOption | null = null
  /** Hears which community it is once that is known, and after every choice. */
  onSelected: (community: IdNameOption | null) => void = () => {}

  protected override async load() {
    this.communities = await fetchCommunities()
    const current = readCurrentCommunityId()
    this.selected = this.communities.find(({ id }) => id === current) ?? null
    this.onSelected(this.selected)
  }

  async select(index: number) {
    const community = this.communities[index] ?? null
    await storeCurrentCommunityId(community?.id ?? '')
    this.selected = community
    this.onSelected(community)
  }

  /** Another page can make another community the current one. */
  protected override isStale() {
    return readCurrentCommunityId() !== (this.selected?.id ?? '')
  }

  override onUserLogout() {
    this.communities = []
    this.selected = null
  }
}
