import { openAppLink } from '@/framework/navigation/openAppLink'
import { apiGet } from '@/net/apiClient'
import { showToast } from '@/framework/overlays/toasts'
import { text } from '@/data/records'
import { ensureCameraPermission } from '../picking/mediaPermissions'
import { openScanner } from '../routes'

export async function scanQrCode(): Promise<string | null> {
  if (!(await ensureCameraPermission('扫描二维码'))) return null
  const scanned = await openScanner()
  return typeof scanned === 'string' ? scanned : null
}

export const resolveQrRoute = (content: string) =>
  apiGet('/qr/route', { params: { content }, showLoading: true, read: text.read })

export async function scanFromHome() {
  const content = await scanQrCode()
  if (content === null) return
  const link = await resolveQrRoute(content)
  if (link) await openAppLink(link)
  else showToast('无法识别二维码!')
}
