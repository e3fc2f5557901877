import { showToast } from './toasts'
import { links } from '@/platform/links'

/** Opens the dialler. Numbers come from the server, so nothing of them but a number reaches it. */
export async function dialPhoneNumber(number: string) {
  const link = `tel:${number.replace(/[^\d+,-]/g, '')}`
  if (await links.canOpen(link)) await links.open(link)
  else showToast('拨号失败！')
}
