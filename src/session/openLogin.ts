import { openControllers } from '@/framework/controllers/liveControllers'
import { pages } from '@/framework/navigation/pageStack'
import { globalSettings } from '@/data/globalSettings'
import { sessionPages } from './routes'
import { userSession } from './session'

const findLogin = () => pages.routes.find(({ path }) => path === sessionPages.login.path)

export function openLogin() {
  if (!findLogin()) void sessionPages.login.open({ loginType: 'back' })
}

/** Set from leaving the login page to the next input, so that background requests don't reopen it. */
let hasDeclined = false
for (const event of ['pointerdown', 'keydown']) {
  globalThis.addEventListener?.(event, () => (hasDeclined = false), { capture: true })
}

/** A user who leaves the login page continues as a guest. */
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

/** Ending the session discards unsaved input, so this asks for the same confirmation as leaving its page. */
async function mayEndSession() {
  for (const controller of globalSettings.hasSessionEnded ? openControllers() : [])
    if (!(await controller.confirmUnsavedExit())) return false
  return true
}
