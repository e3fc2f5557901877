import { globalSettings } from '@/data/globalSettings'
import { parseUrl } from '@/data/parsing'
import { links } from '@/platform/links'
import { launchMiniProgram } from './launchMiniProgram'
import { pages, type Placing } from './pageStack'

/** Schemes that the system may open. Others could trigger actions in other apps. */
export const systemSchemes = ['tel:', 'mailto:', 'alipays:', 'weixin:']

/** Resolves when a web page has closed, and for other links to whether they have opened. */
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

export const leadsToPage = (link: string) => /^(https?:|vorneluser:\/\/page\/)/i.test(link)

export async function openExternalUrl(link: string) {
  return systemSchemes.includes(parseUrl(link)?.protocol ?? '') && links.open(link)
}

/** vorneluser://page/myOrder?typeIndex=1 or vorneluser://miniprogram/pages/index?id=1 */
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
