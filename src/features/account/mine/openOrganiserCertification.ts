/*
 * Sends guests to the login and users without a verified real name to the certification page.
 * Verified users only see a toast.
 */
import { showToast } from '@/framework/overlays/toasts'
import { fetchRealNameState } from '@/features/wallet/realName'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { openMerchantAuth } from '../routes'

export async function openOrganiserCertification() {
  if (!userSession.isLoggedIn) return openLogin()
  if (await fetchRealNameState()) showToast('您已完成主理人认证')
  else void openMerchantAuth()
}
