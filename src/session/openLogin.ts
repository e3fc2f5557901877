import { pages } from '@/framework/navigation/pageStack'

/** Asks the user to sign in and then comes back. There is never more than one login page. */
export function openLogin() {
  const isOpen = pages.routes.some(({ path }) => path === '/login')
  if (!isOpen) void pages.open('/login', { arguments: { loginType: 'back' } })
}
