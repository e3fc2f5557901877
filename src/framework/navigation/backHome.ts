import { isFirstRoute, pages } from './pageStack'

let showHome = () => {}
/** For the first page: it shows its first tab. */
export const onBackHome = (show: () => void) => void (showHome = show)

/** Closes all pages above the first one and shows the home, as after something was published. */
export function backHome() {
  pages.backUntil(isFirstRoute)
  showHome()
}
