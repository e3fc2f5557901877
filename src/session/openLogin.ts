import { openControllers } from '@/framework/controllers/liveControllers'
import { pages } from '@/framework/navigation/pageStack'
import { globalSettings } from '@/data/globalSettings'
import { sessionPages } from './routes'
import { userSession } from './session'

const findLogin = () => pages.routes.find(({ path }) => path === sessionPages.login.path)

/** Asks the user to sign in and then comes back. There is never more than one login page. */
export function openLogin() {
  if (!findLogin()) void sessionPages.login.open({ loginType: 'back' })
}

/** Pages that load by themselves don't bring back the login page that the user has just left. */
let hasDeclined = false
for (const event of ['pointerdown', 'keydown']) {
  globalThis.addEventListener?.(event, () => (hasDeclined = false), { capture: true })
}

/** The server wants to know who asks. Whoever leaves the login page goes on as a guest. */
export async function onLoginRequired() {
  if (hasDeclined && !userSession.isLoggedIn) return
  globalSettings.hasSessionEnded = userSession.isLoggedIn
  openLogin()
  const login = findLogin()
  if (login) login.willPop = mayEndSession
  await login?.result
  if (userSession.isLoggedIn && !globalSettings.hasSessionEnded) return
  hasDeclined = true
  if (userSession.isLoggedIn) userSession.logoutSession()
}

/** What somebody is writing goes with their session, so they are asked as if they left its page. */
async function mayEndSession() {
  for (const controller of globalSettings.hasSessionEnded ? openControllers() : [])
    if (!(await controller.confirmUnsavedExit())) return false
  return true
}
