import { reactive } from 'vue'
import { expect, vi } from 'vitest'
import type { BaseController } from '@/framework/controllers/BaseController'
import { register } from '@/framework/controllers/liveControllers'
import { pages } from '@/framework/navigation/pageStack'

pages.install([{ path: '/', page: async () => ({ default: {} }) }], () => null)
void pages.open('/')

/** A controller on a page that was opened with the given input, without its view. */
export function standOnPage<T extends BaseController>(controller: T, input: Record<string, string> = {}) {
  void pages.open('/', { parameters: input, duplicates: true })
  const standing = reactive(Object.assign(controller, { page: pages.current })) as T
  register(standing)
  return standing
}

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
