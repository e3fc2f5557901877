import { Refusal } from '../routes.ts'

/** Takes something for an order, or throws. Returns a function that gives it back. */
export type Take = () => () => void

/** Takes `count` of what is left of a thing: `take(meal, 'stock', 2)`. */
export const take =
  <Key extends string>(thing: Record<Key, number>, left: Key, count: number, refusal = '库存不足'): Take =>
  () => {
    if (count > thing[left]) throw new Refusal(500, refusal)
    thing[left] -= count
    return () => void (thing[left] += count)
  }

/** Takes everything or nothing. */
export function takeAll(takes: Take[]) {
  const returns: (() => void)[] = []
  try {
    for (const take of takes) returns.push(take())
    return returns
  } catch (refusal) {
    returns.forEach((giveBack) => giveBack())
    throw refusal
  }
}
