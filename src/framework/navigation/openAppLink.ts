import { globalSettings } from '@/data/globalSettings'
import { parseUrl } from '@/data/values'
import { links } from '@/platform/links'
import { launchMiniProgram } from './launchMiniProgram'
import { pages, type Placing } from './pageStack'

/** What may be handed to the system. Any other scheme could make another app do something. */
export const systemSchemes = ['tel:', 'mailto:', 'alipays:', 'weixin:']

/**
 * The one way for every link that comes from outside: server data, texts, notifications, other apps. A web page
 * gives its result once it is closed; any other link tells whether something has opened it.
 */
export async function openAppLink(link: string | null | undefined): Promise<unknown> {
  const protocol = parseUrl(link)?.protocol
  if (!link || !protocol) return null
  if (protocol === 'https:' || protocol === 'http:') {
    return openWebPage(link)
  }
  return protocol === 'vorneluser:' ? openAppSchemeLink(link) : openExternalUrl(link)
}

export const openWebPage = (url: string, placing?: Placing) =>
  pages.open('/customWebView', { arguments: { url }, duplicates: true, ...placing })

/** Whether a link leads to a page of this app, and not to another app. */
export const leadsToPage = (link: string) => /^(https?:|vorneluser:\/\/page\/)/i.test(link)

/** Whether the system has opened the link. */
export async function openExternalUrl(link: string) {
  return systemSchemes.includes(parseUrl(link)?.protocol ?? '') && links.open(link)
}

/**
 * A link of the app's own, to one of its pages or to one of its mini program's:
 * vorneluser://page/myOrder?typeIndex=1 or vorneluser://miniprogram/pages/index?id=1
 */
async function openAppSchemeLink(link: string) {
  const [, host, path, query] = /^vorneluser:\/\/([^/?#]*)([^?#]*)\??([^#]*)/i.exec(link) ?? []
  if (host?.toLowerCase() === 'miniprogram') return launchMiniProgram(query ? `${path}?${query}` : path)
  const row = host === 'page' && pages.rowOf(path)
  if (!row || row.fromApp === 'everything') return false

  const input = Object.fromEntries(new URLSearchParams(query))
  globalSettings.linkSecretKey = input.secretKey ?? null
  row.fromApp?.forEach((key) => delete input[key])
  void pages.open(row.path, { arguments: input })
  return true
}
