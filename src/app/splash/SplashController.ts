import { BaseController } from '@/framework/controllers/BaseController'
import { leadsToPage, openAppLink } from '@/framework/navigation/openAppLink'
import { wait } from '@/framework/timing/wait'
import { openTabsInPlaceOf } from '../routes'
import { loadCurrentSplashAd } from './splashAd'

/** What takes the advertisement's place, and what leaves it as it is. */
const miniProgramLink = /^vorneluser:\/\/miniprogram\//i

export class SplashController extends BaseController {
  readonly ad = loadCurrentSplashAd()

  /** The countdown is over, or the user has seen enough. */
  finish() {
    void openTabsInPlaceOf(this.page)
  }

  /** Opens what the advertisement is for, on top of the app's first page. */
  async openAd() {
    const link = this.ad?.targetUrl ?? ''
    if (leadsToPage(link)) {
      this.finish()
      await wait(100)
    } else if (!miniProgramLink.test(link)) return
    await openAppLink(link)
  }
}
