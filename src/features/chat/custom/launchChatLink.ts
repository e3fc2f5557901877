import { showToast } from '@/framework/overlays/toasts'
import { links } from '@/platform/links'

/** Only opens web addresses. Other schemes could trigger actions in other apps. */
export async function launchChatLink(address: string | null) {
  if (!address) return
  const isOpened = /^https?:/i.test(address) && (await links.open(address).catch(() => false))
  if (!isOpened) showToast('无法打开URL')
}
