import { proportionsOf } from '@/platform/pictureStorage'

const flattest = 2 / 3
const tallest = 470 / 375

/** A picture's height for a width of 1, neither too flat nor too tall. */
export const heightOfWidth = (address: string) =>
  Math.min(Math.max(proportionsOf(address) ?? 0, flattest), tallest)
