/*
 * Runs a web view inside an app page and connects it with the app. attach creates the view and its
 * callbacks, then records the page's URL and loads it. Later navigations pass through mayOpen,
 * which either lets the view continue, hands a link to the app or stops it. The current address is
 * shared by loading, retrying and the way out to the phone's browser.
 */
import { markRaw } from 'vue'
import bridgeScript from '@assets/bridge.js?raw'
import { BaseController } from '@/framework/controllers/BaseController'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError, reportFailedAction } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'
import { parseUrl } from '@/data/parsing'
import { isOnlineNow } from '@/net/connectivity'
import { upgradeInsecureUrl } from '@/platform/insecureUrls'
import { links } from '@/platform/links'
import { createWebView, type WebView } from '@/platform/webView'
import { isBlockedAppLink } from './blockedAppLinks'
import { isTrustedOrigin } from './isTrustedOrigin'
import { bridgeChannel, handlePageMessage } from './jsBridge'

const isWebAddress = (address: string) => /^https?:/i.test(address)

export class CustomWebViewController extends BaseController {
  title = '加载中...'
  /** In percent. */
  progress = 0
  hasFailed = false
  private view?: WebView
  private address = ''
  /**
   * Once set, it stays set, even if the user moves on to other sites: the history can still lead
   * back.
   */
  private hasVisitedOwnPage = false

  attach(place: HTMLElement) {
    const options = { channel: bridgeChannel, debugging: !globalSettings.isProduction }
    const view = createWebView(place, options, {
      onNavigation: (address, byTap) => this.mayOpen(address, byTap),
      onProgress: (percent) => (this.progress = percent),
      onFinished: (title) => {
        this.title = title
        // Runs again for each finished page, since a new document does not keep the scripts of the
        // former one.
        view.runScript(bridgeScript)
      },
      onError: (error) => {
        debugPrint(`web page: ${error}`)
        this.hasFailed = true
        this.title = ''
        // Ends the progress display, as a failed page may never report 100.
        this.progress = 100
        this.openUnencrypted().catch(reportError)
      },
      onMessage: async (text, origin) => {
        const response = await handlePageMessage(text, origin)
        if (response) view.runScript(response)
      },
      onFile: () => this.page.close(),
    })
    // Keeps Vue from wrapping the view in a reactive proxy.
    this.view = markRaw(view)
    // Must come before open, which loads the recorded address.
    this.visit(this.page.text('url'))
    this.open()
  }

  private visit(address: string) {
    this.address = address
    this.hasVisitedOwnPage ||= isTrustedOrigin(parseUrl(upgradeInsecureUrl(address))?.origin ?? '')
  }

  open() {
    this.hasFailed = false
    if (isWebAddress(this.address)) this.view?.load(this.address)
    else this.title = ''
  }

  /** The web view only loads HTTPS. The phone's browser can open servers that only support HTTP. */
  private async openUnencrypted() {
    // Copied first, because a navigation during the wait below could change the field.
    const { address } = this
    // An address that the upgrade leaves unchanged has no unencrypted form to try, and offline the
    // browser would fail as well.
    if (upgradeInsecureUrl(address) === address || !(await isOnlineNow())) return
    if (await links.open(address)) await this.back()
  }

  /** Opens other links than web pages in the app, but only after a tap. */
  private mayOpen(address: string, byTap: boolean) {
    debugPrint(`navigationDelegate ${address.split('?')[0]}`)
    // This marker is a signal to run the bridge script, not a place to go, so the navigation is
    // refused.
    if (address.includes('__bridge_loaded__')) {
      this.view?.runScript(bridgeScript)
      return false
    }
    if (isBlockedAppLink(address)) return false
    // Recorded before loading, so a retry opens the page that failed and not the first one.
    if (isWebAddress(address)) this.visit(address)
    else if (byTap) openAppLink(address).catch(reportFailedAction)
    return isWebAddress(address)
  }

  /** `isCanBack` skips the web view's history. */
  async back() {
    // Without a view there is no history either, so the page closes.
    const leaves = this.page.text('isCanBack') === 'true' || !(await this.view?.canGoBack())
    if (leaves) return this.page.close()
    this.hasFailed = false
    this.view?.goBack()
  }

  setVisible(isVisible: boolean) {
    this.view?.setVisible(isVisible)
  }

  showToast(text: string) {
    this.view?.showToast(text)
  }

  /** Our own pages can show the former user's data. */
  override onUserLogout() {
    if (this.hasVisitedOwnPage) this.page.close()
  }

  override onClose() {
    this.view?.dispose()
  }
}
