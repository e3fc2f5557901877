import { expect, test } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { changedAt } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { ShopCheckOutController } from './ShopCheckOutController'

const around = useBackend()
useTestPages('/shopCheckOut', '/orderDetailOfMall', '/addressManage', '/paymentPage', '/myOrder')
const create = '/v2/shop/order/createOrder'

const bouquet = { type: '1', productId: '周末鲜花束', skuId: '向日葵', count: 2, expressType: 0 }
const fromCart = { type: '2', cids: 'cart1,cart2' }
const open = async (input: Record<string, unknown>) =>
  (await openController(ShopCheckOutController, '/shopCheckOut', { arguments: input })).controller
const bodies = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

test('orders goods for pickup without an address, and opens the cashier', async () => {
  const checkout = await open(bouquet)
  expect([checkout.needsAddress, checkout.confirm.payAmount]).toEqual([false, 110])
  checkout.remark = '要系丝带'
  await checkout.pay()
  const goods = {
    source: 1,
    productId: '周末鲜花束',
    skuId: '向日葵',
    count: 2,
    waybillType: 0,
    cartIds: [],
    pickupId: null,
  }
  expect(await bodies('/v2/shop/order/confirm')).toEqual([goods])
  expect(await bodies(create)).toEqual([
    { ...goods, payMethod: null, remarks: '要系丝带', userAddressId: null },
  ])
  await expect.poll(() => pages.current?.path).toBe('/paymentPage')
})

test('requires an address for delivery, and clears it when the user returns without choosing one', async () => {
  const checkout = await open(fromCart)
  await expect.poll(() => checkout.address?.id).toBe('a1')
  const picking = checkout.pickAddress()
  await pages.back()
  await picking
  await checkout.pay()
  expect([toasts.at(-1), await bodies(create)]).toEqual(['请选择收货地址', []])

  const again = checkout.pickAddress()
  pages.current!.close({ id: 'a2' })
  await again
  // The default address doesn't replace the chosen one.
  await checkout.loadAndMarkCompleted()
  await checkout.pay()
  expect(await bodies(create)).toMatchObject([
    { source: 2, cartIds: ['cart1', 'cart2'], waybillType: null, userAddressId: 'a2' },
  ])
})

test('fails to load without prices, and opens the list of orders if the response has no order number', async () => {
  await around.backend.answer({ path: '/v2/shop/order/confirm', status: 500 })
  const checkout = await open(bouquet)
  expect(checkout.loadingStatus).toBe(QVLoadingStatus.failed)
  await checkout.loadAndMarkCompleted()
  await around.backend.answer({ path: create, body: { code: 200, data: {} } })
  await checkout.pay()
  await expect.poll(() => pages.current?.path).toBe('/myOrder')
})

test('reloads the cart after an order without a response', async () => {
  const checkout = await open(fromCart)
  await expect.poll(() => checkout.address?.id).toBe('a1')
  const { goodsCart } = changedAt
  await around.backend.answer({ path: create, drop: true })
  await expect(checkout.pay()).rejects.toThrow()
  expect(changedAt.goodsCart).toBeGreaterThan(goodsCart)
})

test('offers the user’s unpaid order if it holds the last items in stock', async () => {
  const checkout = await open(bouquet)
  await around.backend.answer({ path: create, drop: 'answer' })
  await checkout.pay()
  await expect.poll(() => pages.current?.path).toBe('/paymentPage')
  pages.current!.close()
  await around.backend.answer({ path: '/v2/shop/order/confirm', body: { code: 500, message: '库存不足' } })
  void open(bouquet)
  await expect.poll(() => pages.routes.at(-1)!.view.props).toMatchObject({ cancelText: '取消' })
  await answerQuestion('查看订单')
  await expect.poll(() => pages.current?.path).toBe('/orderDetailOfMall')
  expect(await bodies(create)).toHaveLength(1)
})

test('offers the unpaid order that has emptied the cart although its response was lost', async () => {
  const checkout = await open(fromCart)
  await expect.poll(() => checkout.address?.id).toBe('a1')
  await around.backend.idle()
  checkout.remark = '轻放'
  await around.backend.answer({ path: create, drop: 'answer' })
  await around.backend.answer({ path: '/v1/totalOrder/list', status: 500 })
  await expect(checkout.pay()).rejects.toThrow()
  checkout.remark = '放门口'
  await expect(checkout.pay()).rejects.toThrow('请选择商品')
  expect(await answerQuestion('取消')).toBe('你有一笔未支付的订单')
})
