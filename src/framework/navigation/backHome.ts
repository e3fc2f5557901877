import type { PageRoute } from './pageRoute'
import { isFirstRoute, pages } from './pageStack'

let showHome = () => {}
export const onBackHome = (show: () => void) => void (showHome = show)

/** Only closes the given page if another one has opened above it. */
export function backHome(from: PageRoute) {
  if (from.isCovered) return from.close()
  pages.backUntil(isFirstRoute)
  showHome()
}
