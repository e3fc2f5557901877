import { showToast } from '@/framework/overlays/toasts'
import { links } from '@/platform/links'

/** Opens a web address outside the app. Other schemes could make another app do something. */
export async function launchChatLink(address: string | null) {
  if (!address) return
  const isOpened = /^https?:/i.test(address) && (await links.open(address).catch(() => false))
  if (!isOpened) showToast('无法打开URL')
}
