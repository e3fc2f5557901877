/*
 * Loads the user's profile and info for the page, and again when the page comes back into view.
 */
import { fetchUserProfile } from '@/features/account/profile/userProfiles'
import { BaseController } from '@/framework/controllers/BaseController'
import { userSession } from '@/session/session'
import type { UserProfile } from '@/session/userRecords'
import { fetchUserInfo } from '@/session/userRequests'

export class MyPostsController extends BaseController {
  profile: UserProfile | null = null

  get user() {
    return userSession.currentUser
  }

  protected override async load() {
    // The second result is dropped, because `user` reads from the session.
    const [profile] = await Promise.all([fetchUserProfile(), fetchUserInfo()])
    // A missing profile doesn't replace the one already held.
    this.profile = profile ?? this.profile
  }

  /** The number of posts may have changed. */
  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }
}
