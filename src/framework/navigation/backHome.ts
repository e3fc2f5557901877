import { isFirstRoute, pages } from './pageStack'

let showHome = () => {}
/** The first page registers how to show its first tab. */
export const onBackHome = (show: () => void) => void (showHome = show)

/** Closes all pages above the first one and shows its first tab. */
export function backHome() {
  pages.backUntil(isFirstRoute)
  showHome()
}
