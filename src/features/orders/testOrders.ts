import { expect } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'

/** Without an answer, closes the dialog like the back key. */
export async function answerDialog(answer?: boolean) {
  const top = () => pages.routes.at(-1)!
  await expect.poll(() => top().view.kind).toBe('overlay')
  top().close(answer)
}

export function sampleOrder(orderType: number, number: number) {
  const type = String(orderType).padStart(2, '0')
  return { orderType, orderNo: `20261201${type}0000000${number}`, orderId: `${type}${number}` }
}
