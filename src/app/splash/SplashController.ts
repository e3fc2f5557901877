/*
 * Controls the advertisement page: finish replaces it with the tabs, and openAd follows the
 * advertisement's link, if it is of a supported kind.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { leadsToPage, openAppLink } from '@/framework/navigation/openAppLink'
import { wait } from '@/framework/timing/wait'
import { openTabsInPlaceOf } from '../routes'
import { loadCurrentSplashAd } from './splashAd'

const miniProgramLink = /^vorneluser:\/\/miniprogram\//i

export class SplashController extends BaseController {
  readonly ad = loadCurrentSplashAd()

  finish() {
    void openTabsInPlaceOf(this.page)
  }

  /** A mini program opens above the advertisement, a page above the app's first page. */
  async openAd() {
    const link = this.ad?.targetUrl ?? ''
    if (leadsToPage(link)) {
      this.finish()
      // finish does not wait for the tabs to open. This pause gives them a head start, so the
      // linked page lands on top.
      await wait(100)
    } else if (!miniProgramLink.test(link)) return
    await openAppLink(link)
  }
}
