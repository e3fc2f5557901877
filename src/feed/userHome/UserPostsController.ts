import { fetchUserProfile } from '@/account/profile/userProfiles'
import type { UserProfile } from '@/account/userRecords'
import { BaseController } from '@/framework/controllers/BaseController'

/** The home page of a user, as others see it. */
export class UserPostsController extends BaseController {
  profile: UserProfile | null = null

  protected override async load() {
    const userId = this.page.text('uid')
    if (userId) this.profile = (await fetchUserProfile(userId)) ?? this.profile
  }

  /** How the former user stood to this one is nobody's business any more. */
  override onUserLogout() {
    this.profile = null
    void this.loadAndMarkCompleted()
  }
}
