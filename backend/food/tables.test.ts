/*
 * Checks table billing through the routes of a sample world: dishes ordered while a bill awaits
 * payment must remain owed, and paying a sample bill must complete it.
 */
import { expect, test } from 'vitest'
import { useSampleWorld, type Ask } from '../testWorld.ts'

const as = useSampleWorld()
const shop = { shopId: '71', isEatInShop: true }

/**
 * Puts one dish into the table's cart and submits it. The second request can omit `isEatInShop`,
 * because submitting sets it.
 */
async function order(ask: Ask, foodId: string) {
  const item = { foodId, foodNumber: 1, spcItemId: [], specNames: null, menuId: '7' }
  await ask('/v1/food/cart/add', { ...shop, item, op: 1 })
  await ask('/v1/food/order/appendFood', { shopId: '71' })
}

test('puts dishes ordered during a payment onto the next bill', async () => {
  const [one, other] = ['13800000000', '13900000000'].map((userId) => as(userId, 'table3'))
  const rest = async () => (await one('/v1/food/order/getOrder', shop)).totalPrice
  const bill = () => one('/v1/food/order/create', { ...shop, items: [] })
  const pay = async (orderNo: string) => one('/wechat/pay', { ticket: `13800000000-${orderNo}` })

  await order(one, '阳春面')
  const first = await bill()
  // This falls between the first bill and its payment, so of 10 + 16 yuan only the 16 for 蛋炒饭 stay
  // owed.
  await order(other, '蛋炒饭')
  await pay(first)
  expect(await rest()).toBe(16)
  await pay(await bill())
  expect(await rest()).toBe(0)
  await expect(bill()).rejects.toThrow('本桌还没有下单')
})

test('completes a sample bill with its payment', async () => {
  const ask = as('13800000000')
  const orderNo = '202612017200000001'
  await ask('/wechat/pay', { ticket: `13800000000-${orderNo}` })
  expect((await ask('/v1/food/order/info', { orderNo })).orderStatus).toBe(11)
})
