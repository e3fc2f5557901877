import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { buildSettings } from '@/data/buildSettings'
import { debugPrint } from '@/data/log'
import { parseUrl } from '@/data/parsing'
import { links } from '@/platform/links'
import { push } from '@/platform/push'
import { weChat, type WeChatResponse } from '@/platform/weChat'
import { whenConsented } from '../consent/consent'
import { openNotificationMessage } from '../push/openNotification'

export function listenForLinks() {
  const openLink = afterConsent(handleDeepLink)
  weChat.onResponse(afterConsent(onWeChatResponse))
  weChat.resumeHeldMessage().catch(reportError)
  push.onNotificationOpened(afterConsent(openNotificationMessage))
  links
    .startLink()
    .then(openLink)
    .catch(reportError)
    .finally(() => links.onLink(openLink))
}

const afterConsent =
  <T>(open: (what: T) => void) =>
  (what: T) =>
    void whenConsented().then(() => open(what))

/** `extMsg` contains a link without its scheme, such as "page/myOrder?typeIndex=1". */
function onWeChatResponse(response: WeChatResponse) {
  if (response.kind === 'showMessage') void openAppLink(`vorneluser://${response.extMsg}`)
}

/** Links to our web sites can contain the path of a page of the app, which follows their last "page". */
function handleDeepLink(link: string | null) {
  const address = parseUrl(link)
  if (!link || !address) return
  const { protocol, host, pathname } = address
  debugPrint(`deeplink: ${protocol}//${host}${pathname}`)
  if (buildSettings.linkHosts.includes(host)) {
    void openAppLink(link.replace(/^.*(?=page)/, 'vorneluser://'))
  } else if (protocol === 'vorneluser:') {
    void openAppLink(link)
  }
}
