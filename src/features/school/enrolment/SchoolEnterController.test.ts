import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { apiPost } from '@/net/apiClient'
import { signInAs, useBackend } from '@/net/testBackend'
import { PayCard, PayInfo, requestPayment } from '@/features/wallet/payments'
import { SchoolDetailController } from '../detail/SchoolDetailController'
import { SchoolEnterController } from './SchoolEnterController'

const around = useBackend()
useTestPages('/schoolDetail', '/schoolEnter', '/paymentPage', '/mySchool', '/chatConversationDetail')
const create = '/v2/course/order/createOrder'
const payState = '/v2/pay/payState'
const card = { walletId: 'card13800000000', cardNo: '846013800000000' }
const free = '3'
const priced = '1'

let enrolment: SchoolEnterController
const open = async (id: string) =>
  ({ controller: enrolment } = await openController(SchoolEnterController, '/schoolEnter', {
    arguments: { id },
  }))
const orders = async () => (await around.backend.requests(create)).map(({ body }) => body)
const paths = () => pages.routes.map(({ path }) => path)
const shown = (path: string) => expect.poll(() => pages.routes.at(-1)!.path).toBe(path)

/** Opens the cashier and leaves it without paying. Returns the order number. */
async function visitCashier() {
  const done = enrolment.enrol()
  await shown('/paymentPage')
  const { input } = pages.current!
  pages.current!.close()
  await done
  return String(input.orderNo)
}

test('reuses an unpaid order after leaving the page, and never charges for a paid one again', async () => {
  await open(priced)
  const orderNo = await visitCashier()
  expect(paths()).toEqual(['/', '/schoolEnter'])
  enrolment.page.close()
  await open(priced)
  expect(await visitCashier()).toBe(orderNo)

  await requestPayment(orderNo, 4, PayCard.make(card))
  await around.backend.answer({ path: payState, status: 500 })
  await expect(enrolment.enrol()).rejects.toThrow()
  expect(paths()).toEqual(['/', '/schoolEnter'])

  void enrolment.enrol()
  await shown('')
  expect(await orders()).toEqual([{ courseId: priced, joinNumber: 1 }])
})

test('places a new order for another user, and after the last one has expired or was removed', async () => {
  await open(priced)
  const first = await visitCashier()
  signInAs('13900000000')
  const numbers = [first, await visitCashier()]
  for (const body of [
    { code: 200, data: { payStatus: 0, remainingTime: 0 } },
    { code: 500, message: '订单不存在' },
  ]) {
    await around.backend.answer({ path: payState, body })
    numbers.push(await visitCashier())
  }
  expect(new Set(numbers).size).toBe(4)

  signInAs('13800000000')
  expect(await visitCashier()).toBe(first)
})

test('places a new order after the refund of one that was paid late', async () => {
  await open(priced)
  const first = await visitCashier()
  await requestPayment(first, 4, PayCard.make(card))
  await openController(SchoolDetailController, '/schoolDetail', { arguments: { id: priced } })
  const refunded = { code: 200, data: { id: priced } }
  await around.backend.answer({ path: '/v2/course/info', body: refunded, times: 2 })
  await around.backend.answer({ path: create, body: { code: 200, data: { orderNo: 'next' } } })
  await open(priced)
  expect(await visitCashier()).toBe('next')
})

test('celebrates a payment although a page above the cashier has shown the course', async () => {
  await open(priced)
  void enrolment.enrol()
  await shown('/paymentPage')
  const cashier = pages.current!
  await requestPayment(String(cashier.input.orderNo), 4, PayCard.make(card))
  const { controller } = await openController(SchoolDetailController, '/schoolDetail', {
    arguments: { id: priced },
  })
  controller.page.close()
  cashier.close()
  await shown('')
})

test('tells the cashier which price the page has shown', async () => {
  await open(priced)
  const { price } = enrolment.course
  await around.backend.answer({
    path: '/v2/course/info',
    body: { code: 200, data: { id: priced, price: 9999 } },
  })
  const done = enrolment.enrol()
  await shown('/paymentPage')
  expect(pages.current!.input.amount).toBe(String(price))
  pages.current!.close()
  await done
})

test.each([
  { tap: 'closing', answer: undefined, next: '/mySchool' },
  { tap: 'talking', answer: true, next: '/chatConversationDetail' },
])('skips the cashier for a free course and opens $next after $tap', async (way) => {
  await open(free)
  const done = enrolment.enrol()
  await shown('')
  pages.routes.at(-1)!.close(way.answer)
  await done
  expect(paths()).toEqual(['/', way.next])
})

test('places no second order for a course that was paid for on another phone', async () => {
  await open(priced)
  const order = await apiPost(create, { data: { courseId: priced, joinNumber: 1 }, read: PayInfo })
  await requestPayment(order.orderNo!, 4, PayCard.make(card))
  void enrolment.enrol()
  await shown('')
  expect(await orders()).toHaveLength(1)
})

test('finds a free enrolment and its group chat after the response was lost', async () => {
  await open(free)
  await around.backend.answer({ path: create, drop: 'answer' })
  const done = enrolment.enrol()
  await shown('')
  pages.routes.at(-1)!.close(true)
  await done
  expect([paths(), (await orders()).length]).toEqual([['/', '/chatConversationDetail'], 1])
})

test.each([
  { path: '/v2/course/info', placed: 0 },
  { path: create, placed: 1 },
])('doesn’t open the cashier if the page is left during $path', async ({ path, placed }) => {
  await open(priced)
  await around.backend.answer({ path, delay: 200 })
  const before = (await around.backend.requests(path)).length
  const done = enrolment.enrol()
  await expect.poll(async () => (await around.backend.requests(path)).length).toBe(before + 1)
  pages.current!.close()
  await done
  expect([paths(), (await orders()).length]).toEqual([['/'], placed])
})

test('doesn’t request the payment state after a sign-out at the cashier', async () => {
  await open(priced)
  await visitCashier()
  const requests = async () => (await around.backend.requests(payState)).length
  const done = enrolment.enrol()
  await shown('/paymentPage')
  const before = await requests()
  signInAs('')
  pages.current!.close()
  await done
  expect(await requests()).toBe(before)
})

test('opens the user’s courses if an order has no group chat', async () => {
  const data = { orderNo: '71', isPay: false }
  await around.backend.answer({ path: create, body: { code: 200, data } })
  await open(free)
  const done = enrolment.enrol()
  await shown('')
  pages.routes.at(-1)!.close(true)
  await done
  expect(paths()).toEqual(['/', '/mySchool'])
})

test('leaves a full course open to whoever can still pay for its last place', async () => {
  await open(priced)
  await visitCashier()
  const full = { code: 200, data: { id: priced, state: 8, stateName: '已满员' } }
  await around.backend.answer({ path: '/v2/course/info', body: full, times: 3 })
  const { controller: detail } = await openController(SchoolDetailController, '/schoolDetail', {
    arguments: { id: priced },
  })
  expect(detail.mainButton.text).toBe('立即报名')
  await around.backend.answer({ path: payState, status: 500 })
  await detail.loadAndMarkCompleted()
  expect(detail.mainButton.text).toBe('立即报名')
  await around.backend.answer({
    path: payState,
    body: { code: 200, data: { payStatus: 0, remainingTime: 0 } },
  })
  await detail.loadAndMarkCompleted()
  expect(detail.mainButton.text).toBe('已满员')
})
