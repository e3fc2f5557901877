import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import type { BaseController } from '@/framework/controllers/BaseController'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { throttleTap } from '@/framework/timing/throttleTap'
import { useBackend } from '@/net/testBackend'
import { addToFoodCart } from '../cart/cartRequests'
import { FoodItem, toCartLine } from '../foodRecords'
import { DineInCheckoutController } from './DineInCheckoutController'
import { DineInMenuController } from './DineInMenuController'
import { DineInTableOrderController } from './DineInTableOrderController'
import { appendDishesToTableOrder } from './tableOrders'

const around = useBackend()
useTestPages(
  '/orderFoodhome',
  '/orderFoodCheckOut',
  '/orderFoodMenuDetail',
  '/orderFoodFinish',
  '/paymentPage',
)
beforeEach(() => {
  globalSettings.socketUrl = `${around.backend.url}/socket`
  globalSettings.linkSecretKey = 'table3'
})

const open = <T extends BaseController>(Controller: new () => T, path: string) =>
  openController(Controller, path, { parameters: { id: '71' } })
const openMenu = () => open(DineInMenuController, '/orderFoodhome')
const push = (target: string, data: object) =>
  around.backend.push({ module: 'FOOD_IN_SHOP', target, data }, { secretKey: 'table3' })
const submitted = () => push('appendState', { appendState: true })
const stack = () => pages.routes.map(({ path }) => path)
const place = { shopId: '71', isEatInShop: true, secretKey: 'table3' }
const addRice = (foodNumber: number) => addToFoodCart(place, FoodItem.make({ foodId: '米饭', foodNumber }), 0)
async function orderRice(foodNumber: number) {
  await addRice(foodNumber)
  await appendDishesToTableOrder(place, [])
}

test('requests the table’s cart and order state, and shows the dishes that others add', async () => {
  const { controller } = await openMenu()
  const messages = async () =>
    (await around.backend.requests('/socket')).filter(({ method }) => method === 'MESSAGE')
  await expect.poll(messages).toHaveLength(2)
  const data = { shopId: '71', isEatInShop: true, secretKey: 'table3' }
  expect((await messages()).map(({ body }) => body)).toEqual(
    ['cartGet', 'appendState'].map((target) => ({ module: 'FOOD_IN_SHOP', target, data })),
  )
  await push('cartGet', { foodItems: 'broken' })
  await push('appendState', { appendState: false })
  await push('cartGet', { foodItems: [{ foodId: '米饭', menuId: '7', foodNumber: 2 }] })
  await expect.poll(() => controller.cart.countOf('米饭')).toBe(2)

  await controller.cart.clear()
  expect(controller.cart.total).toBe(0)
  expect(await around.backend.requests('/v1/food/cart/clear')).toEqual([])
  expect(stack()).toEqual(['/', '/orderFoodhome'])
  controller.onClose()
})

test('loads and clears the cart over HTTP without a WebSocket', async () => {
  globalSettings.socketUrl = 'http://127.0.0.1:9/socket'
  const { controller } = await openMenu()
  await expect.poll(() => controller.cart.isKnown).toBe(true)
  await controller.cart.clear()
  expect(await around.backend.requests('/v1/food/cart/clear')).toHaveLength(1)
  controller.onClose()
})

test('replaces the menu and checkout with the submitted order, but not the cashier', async () => {
  const { controller } = await openMenu()
  await expect.poll(() => controller.cart.isKnown).toBe(true)
  await open(DineInCheckoutController, '/orderFoodCheckOut')
  void pages.open('/paymentPage')
  globalSettings.linkSecretKey = 'another'
  await submitted()
  await expect.poll(async () => (await around.backend.requests('/socket')).length).toBeGreaterThan(2)
  await around.backend.idle()
  expect(stack()).toEqual(['/', '/orderFoodhome', '/orderFoodCheckOut', '/paymentPage'])
  pages.current!.close()
  expect(stack()).toEqual(['/', '/orderFoodMenuDetail'])
  expect(globalSettings.linkSecretKey).toBe('table3')
  controller.onClose()
})

test('opens the final page after submitting the order, and nothing with an empty cart', async () => {
  const { controller: menu } = await openMenu()
  await expect.poll(() => menu.cart.isKnown).toBe(true)
  const { controller } = await open(DineInCheckoutController, '/orderFoodCheckOut')
  await controller.submitDishes()
  expect(stack().at(-1)).toBe('/orderFoodCheckOut')

  const [, , category] = menu.menu
  menu.cart.step(toCartLine(category.items[0], category), 1)
  await around.backend.answer({ path: '/v1/food/order/appendFood', delay: 200 })
  const sending = controller.submitDishes()
  await submitted()
  await sending
  expect(stack()).toEqual(['/', '/orderFoodFinish'])
  const [{ body }] = await around.backend.requests('/v1/food/order/appendFood')
  expect(body).toMatchObject({ shopId: '71', deliveryMethod: 1, items: [{ foodId: '米饭', foodNumber: 1 }] })
  menu.onClose()
})

test('opens the checkout after the last tap has changed the cart', async () => {
  throttleTap(() => {})
  const { controller } = await openMenu()
  await expect.poll(() => controller.cart.isKnown).toBe(true)
  const [, , category] = controller.menu
  controller.step(toCartLine(category.items[0], category), 1)
  void controller.openCheckout()
  await expect.poll(stack).toEqual(['/', '/orderFoodhome', '/orderFoodCheckOut'])
  controller.onClose()
})

test('submits dishes once although the response is lost', async () => {
  const { controller: menu } = await openMenu()
  await expect.poll(() => menu.cart.isKnown).toBe(true)
  const { controller } = await open(DineInCheckoutController, '/orderFoodCheckOut')
  const [, , category] = menu.menu
  menu.cart.step(toCartLine(category.items[0], category), 1)
  await around.backend.answer({ path: '/v1/food/order/appendFood', drop: 'answer' })
  await controller.submitDishes()
  expect(stack()).toEqual(['/', '/orderFoodFinish'])
  expect(await around.backend.requests('/v1/food/order/appendFood')).toHaveLength(1)
  menu.onClose()
})

test('shows dishes that others add after the submission, and not the submitted ones', async () => {
  await addRice(3)
  const { controller: checkout } = await open(DineInCheckoutController, '/orderFoodCheckOut')
  await checkout.submitDishes()
  expect(checkout.cart.total).toBe(0)

  vi.stubGlobal('document', { hidden: false })
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const { controller } = await open(DineInTableOrderController, '/orderFoodFinish')
  controller.onReady()
  await around.backend.idle()
  await addRice(2)
  vi.advanceTimersByTime(10_000)
  await expect.poll(() => controller.cart.total).toBe(2)
  controller.onClose()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('finds dishes that the server has stored late, and submits them once', async () => {
  const { controller: menu } = await openMenu()
  await expect.poll(() => menu.cart.isKnown).toBe(true)
  const { controller } = await open(DineInCheckoutController, '/orderFoodCheckOut')
  const [, , category] = menu.menu
  menu.cart.step(toCartLine(category.items[0], category), 1)
  await around.backend.answer({ path: '/v1/food/order/appendFood', drop: true })
  await expect(controller.submitDishes()).rejects.toThrow()

  const order = { items: [{ foodId: '米饭', foodNumber: 1 }], totalPrice: 2 }
  await around.backend.answer({ path: '/v1/food/cart/get', body: { code: 200, data: { foodItems: [] } } })
  await around.backend.answer({ path: '/v1/food/order/getOrder', body: { code: 200, data: order } })
  await controller.submitDishes()
  expect(await around.backend.requests('/v1/food/order/appendFood')).toHaveLength(1)
  expect(stack()).toEqual(['/', '/orderFoodMenuDetail'])
  menu.onClose()
})

test('keeps a cleared cart empty after a tap just before', async () => {
  throttleTap(() => {})
  const { controller } = await openMenu()
  await expect.poll(() => controller.cart.isKnown).toBe(true)
  const [, , category] = controller.menu
  controller.step(toCartLine(category.items[0], category), 1)
  await controller.clearCart()
  await new Promise((resolve) => setTimeout(resolve, 900))
  expect(controller.cart.total).toBe(0)
  expect(await around.backend.requests('/v1/food/cart/add')).toEqual([])
  controller.onClose()
})

test('opens the cashier for a table’s bill although the response is lost', async () => {
  await orderRice(1)
  const { controller } = await open(DineInTableOrderController, '/orderFoodMenuDetail')
  await around.backend.answer({ path: '/v1/food/order/create', drop: 'answer' })
  await controller.pay()
  expect(stack().at(-1)).toBe('/paymentPage')
  expect(await around.backend.requests('/v1/food/order/create')).toHaveLength(1)
  controller.onClose()
})

test('pays although the page updates the order meanwhile', async () => {
  await orderRice(1)
  vi.stubGlobal('document', { hidden: false })
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals())
  const { controller } = await open(DineInTableOrderController, '/orderFoodMenuDetail')
  controller.onReady()
  await around.backend.idle()
  await around.backend.answer({ path: '/v1/food/order/getOrder', delay: 100 })
  const paying = controller.pay()
  vi.advanceTimersByTime(10_000)
  await paying
  expect(stack().at(-1)).toBe('/paymentPage')
  controller.onClose()
})

test('makes no bill for somebody who leaves at once', async () => {
  await orderRice(1)
  const { controller } = await open(DineInTableOrderController, '/orderFoodMenuDetail')
  const paying = controller.pay()
  controller.page.close()
  await paying
  expect(await around.backend.requests('/v1/food/order/create')).toEqual([])
})

test('pays the whole order of a table, and only the amount that the page has shown', async () => {
  const billed = () => pages.current!.input.orderNo
  await orderRice(3)
  const { controller } = await open(DineInTableOrderController, '/orderFoodMenuDetail')
  await expect.poll(() => controller.order.totalPrice).toBe(6)
  await controller.pay()
  const former = billed()
  expect(former).toBeTruthy()
  pages.current!.close()

  await orderRice(13)
  await controller.pay()
  expect([controller.order.totalPrice, stack().at(-1)]).toEqual([32, '/orderFoodMenuDetail'])
  await controller.pay()
  expect(pages.current!.path).toBe('/paymentPage')
  expect(billed()).not.toBe(former)
  pages.current!.close()

  await around.backend.answer({ path: '/v1/food/order/getOrder', body: { code: 200, data: null } })
  await controller.pay()
  expect([controller.order.items, stack().at(-1)]).toEqual([[], '/orderFoodMenuDetail'])
  controller.onClose()
})
