import { expect, test } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { setCount, withCurrentCount } from './cartCounts'
import { addToCart, fetchShopCart } from './cartRequests'
import { ShopCartController } from './ShopCartController'
import { toasts } from '@/framework/overlays/testToasts'

const around = useBackend()
useTestPages('/shopCart', '/shopCheckOut')
const save = '/v2/shoppingcart/saveOrUpdate'

/** Contains one bag of rice (39.9, with delivery), two packs of noodles, and a sunflower, of which two are in stock. */
const openCart = async () => (await openController(ShopCartController, '/shopCart')).controller
const counts = (cart: ShopCartController) => cart.lines.map((line) => withCurrentCount(line).count)
const sent = async () => (await around.backend.requests(save)).map(({ body }) => [body.id, body.count])

test('shows quick taps and their total at once, and sends the last count', async () => {
  const cart = await openCart()
  cart.toggle([cart.lines[0]])
  await around.backend.answer({ path: save, delay: 50 })
  const taps = [2, 3, 4].map((count) => setCount(cart.lines[0], count))
  expect([counts(cart), cart.totalText]).toEqual([[4, 2, 1], '159.60'])
  // A refresh in between doesn't restore the old count.
  const loading = cart.loadList({ refresh: true })
  void setCount(cart.lines[0], 5)
  await Promise.all([...taps, loading])
  expect(counts(cart)).toEqual([5, 2, 1])
  expect((await sent()).at(-1)).toEqual(['cart1', 5])
})

test('returns to the old count after a refusal, keeps the ticks, and doesn’t open the checkout then', async () => {
  const cart = await openCart()
  cart.toggle(cart.lines)
  await setCount(cart.lines[2], 2)
  const refused = setCount(cart.lines[2], 3).catch(() => {})
  await expect(cart.checkOut()).rejects.toThrow('库存不足')
  await refused
  await around.backend.idle()
  expect([counts(cart), pages.current?.path]).toEqual([[1, 2, 2], '/shopCart'])
  expect(cart.tickedLines).toHaveLength(3)

  await cart.checkOut()
  expect(pages.current?.input).toMatchObject({ type: '2', cids: 'cart1,cart2,cart3' })
})

test('keeps the ticks of lines, shops and the whole cart in step', async () => {
  const cart = await openCart()
  const [grocer, florist] = cart.items!
  cart.toggle([grocer.cartList[0]])
  expect(cart.areTicked(grocer.cartList)).toBe(false)
  cart.toggle([grocer.cartList[1]])
  expect([cart.areTicked(grocer.cartList), cart.areAllTicked]).toEqual([true, false])
  cart.toggle(florist.cartList)
  expect([cart.areAllTicked, cart.tickedLines.length]).toEqual([true, 3])
  cart.toggle(cart.lines)
  expect([cart.tickedLines.length, cart.totalText]).toEqual([0, '0.00'])
})

test('removes deleted lines, and leaves the editing mode with the last one', async () => {
  const cart = await openCart()
  cart.isEditing = true
  cart.toggle([cart.lines[1]])
  const first = cart.deleteTicked()
  await answerQuestion(true)
  await first
  expect([counts(cart), cart.tickedLines.length, cart.isEditing]).toEqual([[1, 1], 0, true])

  await around.backend.answer({ path: '/v2/shoppingcart/delete', status: 500 })
  cart.toggle(cart.lines)
  const failed = cart.deleteTicked()
  await answerQuestion(true)
  await expect(failed).rejects.toThrow()
  expect(cart.tickedLines).toHaveLength(2)
  const last = cart.deleteTicked()
  await answerQuestion(true)
  await last
  expect([counts(cart), cart.isEditing, cart.areAllTicked]).toEqual([[], false, false])
})

test('shows lines that another page has added', async () => {
  const cart = await openCart()
  await setCount(cart.lines[1], 4)
  await addToCart({ productId: '秋收手工挂面', skuId: '标准装', count: 1, expressType: 0 }, [])
  await addToCart({ productId: '本地农家新米', skuId: '10千克装', count: 1, expressType: 0 }, [])
  await expect.poll(() => counts(cart)).toEqual([1, 1, 5, 1])
})

test.each([
  ['only the response', 'answer', 1],
  ['the request', true, 2],
] as const)('adds a product to the cart once when %s is lost', async (_, drop, tries) => {
  const before = await fetchShopCart()
  const add = () => addToCart({ productId: '周末鲜花束', skuId: '向日葵', count: 1, expressType: 0 }, before)
  await around.backend.answer({ path: save, drop })
  if (tries > 1) await expect(add()).rejects.toThrow()
  await add()
  expect([counts(await openCart()), await sent()]).toMatchObject([[1, 2, 2], { length: tries }])
})

test.each([
  ['a lost response', 1],
  ['two lost responses', 2],
])('keeps a count after %s if the server has it', async (_, times) => {
  const cart = await openCart()
  await around.backend.answer({ path: save, drop: 'answer', times })
  await setCount(cart.lines[0], 2).catch(() => {})
  if (times === 1) expect([counts(cart), toasts]).toEqual([[2, 2, 1], []])
  await expect.poll(() => counts(cart)).toEqual([2, 2, 1])
})
