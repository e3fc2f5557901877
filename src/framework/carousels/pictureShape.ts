import { parseDouble } from '@/net/values'

const flattest = 2 / 3
const tallest = 470 / 375

/** A picture's height for a width of 1, from the sizes "w" and "h" in its address, neither too flat nor too tall. */
export function heightOfWidth(address: string) {
  const sizes = new URLSearchParams(address.split('?')[1])
  const [width, height] = ['w', 'h'].map((side) => parseDouble(sizes.get(side) ?? '') ?? 0)
  const ratio = width > 0 && height > 0 ? height / width : 0
  return Math.min(Math.max(ratio, flattest), tallest)
}
