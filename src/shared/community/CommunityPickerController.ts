import { BaseController } from '@/framework/controllers/BaseController'
import { fetchCommunities, type IdNameOption } from './communities'
import { currentCommunity } from './currentCommunity'

/**
 * The user's communities and the current one. A page creates it, passes it to `CommunitySelector`, watches `selected`,
 * and shows an error if the communities fail to load.
 */
export class CommunityPickerController extends BaseController {
  communities: IdNameOption[] = []

  /** Null until the user has chosen one of their communities. */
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
