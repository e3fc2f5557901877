import { showToast } from './toasts'
import { links } from '@/platform/links'

/** Removes other characters, because numbers come from the server. */
export async function dialPhoneNumber(number: string) {
  const link = `tel:${number.replace(/[^\d+,-]/g, '')}`
  if (await links.canOpen(link)) await links.open(link)
  else showToast('拨号失败！')
}
