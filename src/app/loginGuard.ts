import type { Target } from '@/framework/navigation/pageStack'
import type { RouteRow } from '@/framework/navigation/routeTable'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'

export function loginGuard(row: RouteRow, { name, arguments: input }: Target) {
  if (!row.guarded) return null
  const mustSignIn = globalSettings.globalNotLoggedIn || globalSettings.hasSessionEnded
  // Without the query, which can contain a link's secret key.
  debugPrint(`redirect  ${mustSignIn} route ${name.split('?')[0]}`)
  if (!mustSignIn) return null
  return { name: '/login', arguments: { route: name, arguments: input } }
}
