import { expect, test } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { apiPost } from '@/net/apiClient'
import { useBackend } from '@/net/testBackend'
import { OrderStatus } from '../orderStatus'
import { OrderType } from '../orderTypes'
import { CheckoutController } from './CheckoutController'

const around = useBackend()
useTestPages('/checkout', '/orderDetailOfScenic', '/paymentPage', '/myCouponList')
const path = '/v2/somewhere/createOrder'
const listPath = '/v1/totalOrder/list'
const statePath = '/v2/pay/payState'

class Checkout extends CheckoutController {
  orderType: number = OrderType.scenic

  protected override async load() {
    this.lookForUnpaid({ orderType: this.orderType, things: [{ ticketId: 5 }] })
  }

  submit() {
    const purchase = { orderType: this.orderType, body: {}, content: {}, amount: 88 }
    return this.placeOrder(purchase, (data) => apiPost(path, { data }))
  }
}
class VoucherCheckout extends Checkout {
  override orderType = OrderType.coupon
}

const answer = (path: string, data: unknown, more = {}) =>
  around.backend.answer({ path, body: { code: 200, data }, ...more })
async function answerUnpaid({
  ticketId = 5,
  remainingTime = 60 as number | null,
  orderType = 17,
  delay = 0,
} = {}) {
  const snapshot = { ticketId, ticketName: '成人票' }
  const order = { orderNo: 71, orderType, originState: OrderStatus.awaitingPayment, snapshot }
  await answer(listPath, { list: [order] }, { delay })
  await answer(statePath, { payAmount: 88, remainingTime })
}
const open = async (Controller = Checkout) => (await openController(Controller, '/checkout')).controller
const question = () => pages.routes.at(-1)!.view.props
const asked = async () => (await around.backend.requests(listPath)).length

test('offers an unpaid order for the same thing, and opens it above the checkout', async () => {
  await answerUnpaid()
  const checkout = await open()
  await expect.poll(question).toMatchObject({
    title: '你有一笔未支付的订单',
    message: '成人票\n¥88.0',
    cancelText: '重新下单',
  })
  await answerQuestion('查看订单')
  await expect
    .poll(() => pages.current)
    .toMatchObject({ path: '/orderDetailOfScenic', input: { orderNo: '71' } })
  expect(checkout.page.isOpen).toBe(true)
})

test('replaces the checkout of an unpaid voucher with the cashier', async () => {
  await answerUnpaid({ orderType: OrderType.coupon })
  const checkout = await open(VoucherCheckout)
  await answerQuestion('去支付')
  await expect.poll(() => pages.current?.path).toBe('/paymentPage')
  expect(checkout.page.isOpen).toBe(false)
})

test.each([
  ['for something else', { ticketId: 6 }],
  ['without time left', { remainingTime: 0 }],
  ['whose time is unknown', { remainingTime: null }],
])('offers no order %s', async (_, order) => {
  await answerUnpaid(order)
  await open()
  await around.backend.idle()
  expect(pages.routes.at(-1)).toBe(pages.current)
})

test('offers no unpaid order after a submission, unless it is refused', async () => {
  await answerUnpaid({ delay: 5000 })
  await answer(path, { orderNo: 72, isPay: true })
  const checkout = await open()
  await expect.poll(asked).toBe(1)
  await checkout.submit()
  await checkout.loadAndMarkCompleted()
  await around.backend.idle()
  expect([pages.routes.at(-1), await asked()]).toEqual([checkout.page, 1])

  await answerUnpaid()
  await around.backend.answer({ path, body: { code: 500, message: '余票不足' } })
  await expect(checkout.submit()).rejects.toThrow('余票不足')
  expect(await answerQuestion('重新下单')).toBe('你有一笔未支付的订单')
  await checkout.loadAndMarkCompleted()
  await around.backend.idle()
  expect([pages.routes.at(-1), await asked()]).toEqual([checkout.page, 2])
})

test('offers the order on the next load if neither its response nor the list of orders has arrived', async () => {
  const checkout = await open()
  await expect.poll(asked).toBe(1)
  await answer(path, null, { drop: true })
  await around.backend.answer({ path: listPath, status: 500 })
  await expect(checkout.submit()).rejects.toThrow()
  await answerUnpaid()
  await checkout.loadAndMarkCompleted()
  expect(await answerQuestion('重新下单')).toBe('你有一笔未支付的订单')
})
