import { expect, vi } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'

/** Presses a button of the dialog that is about to open; without an answer it is left by the back key. */
export async function answerDialog(answer?: boolean) {
  const dialog = await vi.waitFor(() => {
    const top = pages.routes.at(-1)!
    expect(top.view.kind).toBe('overlay')
    return top
  })
  dialog.close(answer)
}

/** The order of a kind that the sample world numbers so. */
export function sampleOrder(orderType: number, number: number) {
  const type = String(orderType).padStart(2, '0')
  return { orderType, orderNo: `20261201${type}0000000${number}`, orderId: `${type}${number}` }
}
