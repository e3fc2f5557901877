import { shell } from '@/platform/shell'

/** A CSS length. The design is 375 units wide. */
export const units = (count: number) => `calc(var(--spacing) * ${count})`

/** Cached, because reading `innerWidth` can force a layout of the whole page. */
let screenWidth = globalThis.innerWidth
globalThis.addEventListener?.('resize', () => (screenWidth = innerWidth))

/** Pixels per design unit. On a wide screen the app is a column of 430 pixels. */
export const unit = () => Math.min(screenWidth, 430) / 375

/** In design units. */
export const appBarTotalHeight = () => shell.insets().top / unit() + 44
