import type { Target } from '@/framework/navigation/pageStack'
import type { RouteRow } from '@/framework/navigation/routeTable'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'

/** Sends whoever is not signed in to the login page, which goes on to the requested page afterwards. */
export function loginGuard(row: RouteRow, { name, arguments: input }: Target) {
  if (!row.guarded) return null
  // Without the query, which may hold a link's secret key.
  const mustSignIn = globalSettings.globalNotLoggedIn || globalSettings.hasSessionEnded
  debugPrint(`redirect  ${mustSignIn} route ${name.split('?')[0]}`)
  if (!mustSignIn) return null
  return { name: '/login', arguments: { route: name, arguments: input } }
}
