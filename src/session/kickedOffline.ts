import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { userSession } from './session'

/** The chat service has seen the account on another phone. */
export async function onKickedOffline() {
  userSession.logoutSession()
  const isRead = await showConfirmDialog('提示', {
    message: '你的账号已在别处登录，请重新登录',
    showCancel: false,
    barrierDismissible: false,
  })
  if (isRead) void pages.open('/login')
}
