import { BaseController } from '@/framework/controllers/BaseController'
import { fetchCommunities, type IdNameOption } from './communities'
import { currentCommunity } from './currentCommunity'

/**
 * The user's communities, and which of them the app is about. A page makes it, hands it to its `CommunitySelector`,
 * watches `selected`, and shows when the communities can't be loaded.
 */
export class CommunityPickerController extends BaseController {
  communities: IdNameOption[] = []

  /** None while the user hasn't chosen one of their own. */
  get selected() {
    return this.communities.find(({ id }) => id === currentCommunity.id) ?? null
  }

  protected override async load() {
    this.communities = await fetchCommunities()
  }

  choose(community: IdNameOption) {
    return currentCommunity.choose(community.id ?? '')
  }

  override onUserLogout() {
    this.communities = []
  }
}
