import { fetchUserProfile } from '@/features/account/profile/userProfiles'
import type { UserProfile } from '@/session/userRecords'
import { BaseController } from '@/framework/controllers/BaseController'
import { ApiRefusal } from '@/net/apiErrors'
import { getStoredUserId } from '@/data/storedKeys'

export class UserPostsController extends BaseController {
  profile: UserProfile | null = null
  private isOwn = false

  protected override async load() {
    const userId = this.page.text('uid')
    this.isOwn = userId === getStoredUserId()
    const profile = userId ? await fetchUserProfile(userId) : null
    if (!profile?.userId) throw new ApiRefusal({ code: 404, message: '用户不存在' })
    this.profile = profile
  }

  /** The profile contains the relation to the user who has signed out. */
  override onUserLogout() {
    if (this.isOwn) return this.page.close()
    this.profile = null
    void this.loadAndMarkCompleted()
  }
}
