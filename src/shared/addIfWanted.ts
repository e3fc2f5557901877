import { askAboutEarlier, type Settle } from '@/framework/overlays/settleEarlier'

/** What the cart holds may come from the earlier try, or from before it: only the person knows whether it is enough. */
export const addIfWanted =
  (countInCart: () => Promise<number>, count: number, unit: string): Settle<unknown> =>
  async (_, send) => {
    const held = await countInCart()
    const isWanted =
      !held || (await askAboutEarlier(`购物车中已有${held}${unit}`, `再加${count}${unit}`, '不加了'))
    return isWanted ? send() : null
  }
