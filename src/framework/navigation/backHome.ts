import { isFirstRoute, pages } from './pageStack'

let showHome = () => {}
export const onBackHome = (show: () => void) => void (showHome = show)

export function backHome() {
  pages.backUntil(isFirstRoute)
  showHome()
}
