import { fetchUserProfile } from '@/features/account/profile/userProfiles'
import type { UserProfile } from '@/session/userRecords'
import { BaseController } from '@/framework/controllers/BaseController'
import { getStoredUserId } from '@/data/storedKeys'

/** The home page of a user, as others see it. */
export class UserPostsController extends BaseController {
  profile: UserProfile | null = null
  private isOwn = false

  protected override async load() {
    const userId = this.page.text('uid')
    this.isOwn = userId === getStoredUserId()
    if (userId) this.profile = await fetchUserProfile(userId)
  }

  /** How the former user stood to this one is nobody's business any more. */
  override onUserLogout() {
    if (this.isOwn) return this.page.close()
    this.profile = null
    void this.loadAndMarkCompleted()
  }
}
