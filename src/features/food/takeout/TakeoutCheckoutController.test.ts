import { expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { addToFoodCart } from '../cart/cartRequests'
import { FoodItem } from '../foodRecords'
import { TakeoutCheckoutController } from './TakeoutCheckoutController'

vi.mock('@/framework/overlays/showSinglePicker', () => ({}))

const around = useBackend()
useTestPages('/takeOutCheckOut', '/paymentPage', '/myOrder')
const orderPath = '/v1/food/order/create'

async function open() {
  await addToFoodCart(
    { shopId: '71', isEatInShop: false },
    FoodItem.make({ foodId: '米饭', foodNumber: 2 }),
    0,
  )
  const { controller } = await openController(TakeoutCheckoutController, '/takeOutCheckOut', {
    parameters: { id: '71' },
  })
  return controller
}

test('reloads the times after a refusal, and keeps the chosen one if it is still offered', async () => {
  const checkout = await open()
  const [first, second, ...others] = checkout.timeGroups.at(-1)!.children
  checkout.slots[checkout.mode] = second
  const offerAfterRefusal = async (children: unknown[]) => {
    await around.backend.answer({ path: orderPath, body: { code: 500, message: '该时段已约满' } })
    await around.backend.answer({
      path: '/v1/food/times',
      body: { code: 200, data: [{ text: '今天', children }] },
    })
    await expect(checkout.createOrder()).rejects.toThrow('该时段已约满')
    await expect.poll(() => checkout.timeGroups[0].children.length).toBe(children.length)
    return checkout.slots[checkout.mode]?.datetime
  }
  expect(await offerAfterRefusal([second, ...others])).toBe(second.datetime)
  expect(await offerAfterRefusal([first])).toBe(first.datetime)
})
