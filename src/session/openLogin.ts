import { pages } from '@/framework/navigation/pageStack'
import { login } from './routes'

/** Asks the user to sign in and then comes back. There is never more than one login page. */
export function openLogin() {
  const isOpen = pages.routes.some(({ path }) => path === login.path)
  if (!isOpen) void login.open({ loginType: 'back' })
}
