import { globalSettings } from '@/net/globalSettings'
import { links } from '@/platform/links'
import { pages } from './pageStack'

const appScheme = 'vorneluser:'
/** What may be handed to the system. Any other scheme could make another app do something. */
const systemSchemes = ['tel:', 'mailto:', 'alipays:', 'weixin:']

/** The one way for every link that comes from outside: server data, texts, notifications, other apps. */
export async function openAppLink(link: string | null | undefined): Promise<unknown> {
  if (!link || !URL.canParse(link)) return
  const { protocol } = new URL(link)
  if (protocol === 'https:' || protocol === 'http:') {
    return pages.open('/customWebView', { arguments: { url: link }, duplicates: true })
  }
  if (protocol === appScheme) return openAppSchemeLink(link)
  return openExternalUrl(link)
}

/** Whether the system has opened the link. */
export async function openExternalUrl(link: string) {
  return URL.canParse(link) && systemSchemes.includes(new URL(link).protocol) && links.open(link)
}

/** A link to one of the app's own pages: vorneluser://page/myOrder?typeIndex=1 */
function openAppSchemeLink(link: string) {
  const [, host, path, query] = /^vorneluser:\/\/([^/?#]*)([^?#]*)\??([^#]*)/.exec(link) ?? []
  if (host !== 'page' || !pages.knows(path)) return
  const parameters = Object.fromEntries(new URLSearchParams(query))
  globalSettings.linkSecretKey = parameters.secretKey ?? null
  return pages.open(path, { parameters, arguments: parameters })
}
