import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { watch } from 'vue'
import { globalSettings } from '@/data/globalSettings'
import { useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { FoodCart, FoodItem } from '../foodRecords'
import { Cart } from './Cart'
import { addToFoodCart, CartOperation } from './cartRequests'
import { overlay } from '@/framework/overlays/overlay'

const around = useBackend()
useTestPages()
const add = '/v1/food/cart/add'
const get = '/v1/food/cart/get'

const dish = (foodId: string, spcItemId: string[] = []) => FoodItem.make({ foodId, menuId: '7', spcItemId })
const [rice, noodles] = [dish('米饭'), dish('阳春面')]
const refusal = { path: add, body: { code: 500, message: '已售罄' } }

let cart: Cart
beforeEach(async () => {
  cart = new Cart({ shopId: '71', isEatInShop: false })
  await cart.read()
})

const sent = async () =>
  (await around.backend.requests(add)).map(({ body }) => {
    const { foodId, foodNumber } = body.item as { foodId: string; foodNumber: number }
    return [foodId, foodNumber, body.op]
  })
const waitForRequests = (requests: number) => expect.poll(async () => (await sent()).length).toBe(requests)
const inCart = () => cart.lines.map(({ foodId, foodNumber }) => [foodId, foodNumber])
const readBack = () => expect.poll(() => cart.isAhead).toBe(false)

test('shows quick taps at once, and sends only the last count of each line', async () => {
  for (const line of [rice, noodles, rice, rice]) cart.step(line, 1)
  expect([cart.total, cart.countOf('米饭'), cart.countOfCategory('7')]).toEqual([4, 3, 4])
  await readBack()
  expect(await sent()).toEqual([
    ['阳春面', 1, 0],
    ['米饭', 3, 0],
  ])
  expect(cart.amounts).toMatchObject({ foodPrice: 16, freightPrice: 5, totalPrice: 21 })
  expect(await around.backend.requests(get)).toHaveLength(2)
})

test('returns to the last accepted count after a refusal, and orders nothing then', async () => {
  cart.step(rice, 2)
  await cart.finishChanges()
  await around.backend.answer({ ...refusal, times: 2 })
  cart.step(rice, 3)
  await expect(cart.isReadyToOrder()).rejects.toThrow('已售罄')
  expect(inCart()).toEqual([['米饭', 2]])

  await expect(cart.addOne(noodles)).rejects.toThrow('已售罄')
  await readBack()
  expect(inCart()).toEqual([['米饭', 2]])
  expect(await cart.isReadyToOrder()).toBe(true)
})

test('sends a tap made while an older count is being refused', async () => {
  await around.backend.answer({ ...refusal, delay: 600 })
  cart.step(rice, 3)
  const refused = cart.finishChanges().catch(() => 'refused')
  await waitForRequests(1)
  cart.step(rice, -1)
  expect(await refused).toBe('refused')
  expect(inCart()).toEqual([['米饭', 2]])
  await readBack()
  expect(await sent()).toEqual([
    ['米饭', 3, 0],
    ['米饭', 2, 0],
  ])
})

test('adds a dish with options after earlier changes', async () => {
  const hot = dish('水煮鱼', ['特辣'])
  cart.step(hot, 2)
  await Promise.all([cart.addOne(hot), cart.addOne(dish('水煮鱼', ['微辣']))])
  expect(cart.countOf('水煮鱼')).toBe(4)
  await readBack()
  const counts = cart.lines.map(({ spcItemId, foodNumber }) => [spcItemId[0], foodNumber])
  expect(Object.fromEntries(counts)).toEqual({ 特辣: 3, 微辣: 1 })
})

test.each([
  ['only the response', 'answer', 1],
  ['the request', true, 2],
] as const)('adds a dish with options once when %s is lost', async (_, drop, tries) => {
  const hot = dish('水煮鱼', ['特辣'])
  await around.backend.answer({ path: add, drop })
  if (tries > 1) await expect(cart.addOne(hot)).rejects.toThrow()
  await cart.addOne(hot)
  await readBack()
  expect([cart.countOf('水煮鱼'), await sent()]).toMatchObject([1, { length: tries }])
})

test('adds no second dish if the server has added the first one late', async () => {
  const hot = dish('水煮鱼', ['特辣'])
  const before = cart.lines
  await around.backend.answer({ path: add, drop: true })
  await expect(cart.addOne(hot, before)).rejects.toThrow()
  const place = { shopId: '71', isEatInShop: false }
  await addToFoodCart(place, FoodItem.make({ ...hot, foodNumber: 1 }), CartOperation.add)
  await cart.read()
  await cart.addOne(hot, before)
  await readBack()
  expect(cart.countOf('水煮鱼')).toBe(1)
})

test.each([
  ['takeaway', false, 2],
  ['table, where another request could undo a change of others', true, 1],
])('keeps a count after a lost response for a %s', async (_, isEatInShop, requests) => {
  cart = new Cart({ shopId: '71', isEatInShop })
  await cart.read()
  await around.backend.answer({ path: add, drop: 'answer' })
  const shown: unknown[] = []
  onTestFinished(
    watch(
      () => overlay.shown,
      (now) => shown.push(now),
      { flush: 'sync' },
    ),
  )
  cart.step(rice, 2)
  expect(await cart.isReadyToOrder()).toBe(true)
  expect([inCart(), shown, await sent()]).toMatchObject([[['米饭', 2]], [], { length: requests }])
})

test('adds the user’s change to another’s, and keeps it when an older cart arrives', async () => {
  const cartWith = (foodNumber: number) =>
    FoodCart.fromJson({ foodItems: [{ foodId: '米饭', menuId: '7', foodNumber }] })
  cart.step(rice, 1)
  cart.update(cartWith(1))
  expect(inCart()).toEqual([['米饭', 2]])

  await around.backend.answer({ path: add, delay: 600 })
  const sending = cart.finishChanges()
  await waitForRequests(1)
  cart.update(cartWith(1))
  expect(inCart()).toEqual([['米饭', 2]])
  await sending
})

test('reads the cart after all changes, including those made meanwhile', async () => {
  await around.backend.answer({ path: get, delay: 600 })
  cart.step(rice, 1)
  const reading = cart.read()
  await expect.poll(async () => (await around.backend.requests(get)).length).toBe(2)
  cart.step(rice, 1)
  void cart.finishChanges()
  await reading
  expect(cart.amounts.totalPrice).toBe(9)
  expect(inCart()).toEqual([['米饭', 2]])
})

test('keeps a newer cart when an older response arrives late', async () => {
  await around.backend.answer({ path: get, delay: 300, body: { code: 200, data: { foodItems: [rice] } } })
  const reading = cart.read()
  await expect.poll(async () => (await around.backend.requests(get)).length).toBe(2)
  cart.update(FoodCart.make())
  await reading
  expect([inCart(), await around.backend.requests(get)]).toMatchObject([[], { length: 2 }])
})

test('keeps a cleared cart empty after earlier taps', async () => {
  cart.step(rice, 1)
  await cart.finishChanges()
  await around.backend.answer({ path: add, delay: 600 })
  cart.step(rice, 1)
  void cart.finishChanges()
  await waitForRequests(2)
  cart.step(noodles, 1)
  await cart.clear()
  expect(inCart()).toEqual([])
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(await cart.isReadyToOrder()).toBe(false)
  expect((await sent()).map(([foodId]) => foodId)).toEqual(['米饭', '米饭'])
})

test('ignores taps before the first cart has loaded, and keeps the key of a table', async () => {
  const table = new Cart({ shopId: '71', isEatInShop: true, secretKey: 'table3' })
  table.step(rice, 1)
  expect(table.total).toBe(0)
  globalSettings.linkSecretKey = 'later'
  await table.read()
  table.step(rice, 1)
  await table.finishChanges()
  const [{ headers, body }] = await around.backend.requests(add)
  expect([headers.secretkey, body.isEatInShop]).toEqual(['table3', true])
})

test('restores a table’s cart if the server doesn’t respond to clearing it', async () => {
  const connection = { askForCart: () => true, clearCart: () => true }
  cart.step(rice, 2)
  await cart.finishChanges()
  await cart.read()
  cart.connection = connection
  await cart.clear()
  expect(inCart()).toEqual([])
  cart.restoreCleared()
  expect(inCart()).toEqual([['米饭', 2]])

  await cart.clear()
  cart.update(FoodCart.make())
  cart.restoreCleared()
  expect(inCart()).toEqual([])
})
