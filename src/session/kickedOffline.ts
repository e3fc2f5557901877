/*
 * Ends the session before the message appears, so a user who never confirms it is signed out all
 * the same.
 */
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { userSession } from './session'
import { openLoginFromStart } from './routes'

export async function onKickedOffline() {
  userSession.logoutSession()
  const isRead = await showConfirmDialog('提示', {
    message: '你的账号已在别处登录，请重新登录',
    showCancel: false,
    barrierDismissible: false,
  })
  if (isRead) openLoginFromStart()
}
