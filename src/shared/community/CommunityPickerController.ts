import { BaseController } from '@/framework/controllers/BaseController'
import { fetchCommunities, type IdNameOption } from './communities'
import { currentCommunity } from './currentCommunity'

/** A page creates it, passes it to `CommunitySelector` and watches `selected`. */
export class CommunityPickerController extends BaseController {
  communities: IdNameOption[] = []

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
