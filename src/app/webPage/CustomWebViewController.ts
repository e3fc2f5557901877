import { markRaw } from 'vue'
import bridgeScript from '@assets/bridge.js?raw'
import { BaseController } from '@/framework/controllers/BaseController'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError, reportFailedAction } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'
import { parseUrl } from '@/data/values'
import { isOnlineNow } from '@/net/connectivity'
import { upgradeInsecureUrl } from '@/platform/insecureUrls'
import { links } from '@/platform/links'
import { createWebView, type WebView } from '@/platform/webView'
import { isBlockedAppLink } from './blockedAppLinks'
import { isTrustedOrigin } from './isTrustedOrigin'
import { answerWebPage, bridgeChannel } from './jsBridge'

const isWebAddress = (address: string) => /^https?:/i.test(address)

export class CustomWebViewController extends BaseController {
  title = '加载中...'
  /** Of the page that is loading, in percent. */
  progress = 0
  hasFailed = false
  private view?: WebView
  /** Where the opener, or a link in a page, has led last. */
  private address = ''
  /** Whether a page of our own is among the visited ones. */
  private hasOwnPage = false

  /** Shows the web view in an element of the page. */
  attach(place: HTMLElement) {
    const options = { channel: bridgeChannel, debugging: !globalSettings.isProduction }
    const view = createWebView(place, options, {
      onNavigation: (address, byTap) => this.mayOpen(address, byTap),
      onProgress: (percent) => (this.progress = percent),
      onFinished: (title) => {
        this.title = title
        view.runScript(bridgeScript)
      },
      onError: (error) => {
        debugPrint(`web page: ${error}`)
        this.hasFailed = true
        this.title = ''
        this.progress = 100
        this.openUnencrypted().catch(reportError)
      },
      onMessage: async (text, origin) => {
        const answer = await answerWebPage(text, origin)
        if (answer) view.runScript(answer)
      },
    })
    this.view = markRaw(view)
    this.visit(this.page.text('url'))
    this.open()
  }

  private visit(address: string) {
    this.address = address
    this.hasOwnPage ||= isTrustedOrigin(parseUrl(upgradeInsecureUrl(address))?.origin ?? '')
  }

  open() {
    this.hasFailed = false
    if (isWebAddress(this.address)) this.view?.load(this.address)
    else this.title = ''
  }

  /** What has no answer to a secure question may have one in the phone's browser. */
  private async openUnencrypted() {
    const { address } = this
    if (upgradeInsecureUrl(address) === address || !(await isOnlineNow())) return
    if (await links.open(address)) await this.back()
  }

  /** Web pages open here; what else a tap in them leads to goes the way of all links. */
  private mayOpen(address: string, byTap: boolean) {
    debugPrint(`navigationDelegate ${address.split('?')[0]}`)
    if (address.includes('__bridge_loaded__')) {
      this.view?.runScript(bridgeScript)
      return false
    }
    if (isBlockedAppLink(address)) return false
    if (isWebAddress(address)) this.visit(address)
    else if (byTap) openAppLink(address).catch(reportFailedAction)
    return isWebAddress(address)
  }

  /** The back button goes through the visited pages first, unless the opener wants it to leave at once. */
  async back() {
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

  /** Pages of our own may show what was the user's. */
  override onUserLogout() {
    if (this.hasOwnPage) this.page.close()
  }

  override onClose() {
    this.view?.dispose()
  }
}
