import { fetchActivityInfo } from '@/features/activities/activityRequests'
import { signUp } from '@/features/activities/signUp'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { Activity } from '@/shared/activities/activityRecords'
import { fetchFeedTotals, FeedTotals } from './feedTotals'

export class MediaPageController extends BaseController {
  activity: Activity | null = null
  totals = FeedTotals.make()

  override onInit() {
    const known = this.page.input.detail as FeedTotals | undefined
    if (!known) return
    this.totals = { ...known, isLike: 0, likeCount: 0 }
    this.loadingStatus = QVLoadingStatus.completed
  }

  protected override async load(ask: Ask) {
    const id = this.page.text('id')
    this.activity = await fetchActivityInfo(id)
    await ask(() => fetchFeedTotals(id)).then((totals) => (this.totals = totals), reportError)
  }

  get liked() {
    const { isLike, likeCount } = this.totals
    return { id: this.page.text('id'), isLike, likes: likeCount, isActivity: true }
  }

  async signUp() {
    if (this.activity) await signUp(this.activity, this.page)
  }
}
