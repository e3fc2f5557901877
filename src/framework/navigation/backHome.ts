import { isFirstRoute, pages } from './pageStack'

let showHome = () => {}
/** The first page registers how to show its first tab. */
export const onBackHome = (show: () => void) => void (showHome = show)

export function backHome() {
  pages.backUntil(isFirstRoute)
  showHome()
}
