import { shell } from '@/platform/shell'

/** A length of the design, for a style: there the screen is 375 units wide. */
export const units = (count: number) => `calc(var(--spacing) * ${count})`

/** Known beforehand: to tell it, the browser lays out the whole page. */
let screenWidth = globalThis.innerWidth
globalThis.addEventListener?.('resize', () => (screenWidth = innerWidth))

/** One unit in pixels. On a wide screen the app is a phone-wide column. */
export const unit = () => Math.min(screenWidth, 430) / 375

/** How much an app bar covers at the top of a page, status bar included, in units. */
export const appBarTotalHeight = () => shell.insets().top / unit() + 44
