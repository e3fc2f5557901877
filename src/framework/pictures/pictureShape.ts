import { proportionsOf } from '@/platform/pictureStorage'

const minHeight = 2 / 3
const maxHeight = 470 / 375

/** A picture's height for a width of 1, within limits. */
export const heightOfWidth = (address: string) =>
  Math.min(Math.max(proportionsOf(address) ?? 0, minHeight), maxHeight)
