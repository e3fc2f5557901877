import { beforeEach, expect, test } from 'vitest'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { ScenicCheckoutController } from './ScenicCheckoutController'
import { calendarSettings } from './ticketCalendar'

const around = useBackend()
useTestPages('/paymentPage', '/myOrder')
const calendarPath = '/v1/fun/calendar/ticketCalendar3Mon'
const orderPath = '/v1/fun/order/createOrder'

const day = (serviceDate: string | null, more: object = {}) => ({
  calendarId: `1701-${serviceDate}`,
  serviceDate,
  canBuy: true,
  leftStock: 10,
  price: 19.9,
  ...more,
})
const calendar = [
  day('2027-01-01'),
  day('2027-01-02', { leftStock: 2, price: 30 }),
  day('2027-01-03', { canBuy: false }),
  day('2027-01-04', { leftStock: 0 }),
  day('2027-01-05', { price: null }),
  day('2027-01-07', { price: 0 }),
]

let checkout: ScenicCheckoutController
const answerWith = (data: object[]) =>
  around.backend.answer({ path: calendarPath, body: { code: 200, data } })
const open = async (data = calendar) => {
  await answerWith(data)
  checkout = attachToPage(new ScenicCheckoutController(), { id: '1701' }, '/scenicCheckout')
  await checkout.loadAndMarkCompleted()
}
const priced = () => expect.poll(() => checkout.coupons.isComputing).toBe(false)
beforeEach(() => open())

test('adds up the prices exactly and orders the tickets with the selected coupon', async () => {
  checkout.setCount(3)
  expect([checkout.amount, checkout.payableAmount, checkout.isReady]).toEqual(['59.7', '59.7', false])
  await priced()
  const coupon = checkout.coupons.usableCoupons[1]
  await checkout.coupons.select(coupon)
  expect(checkout.payableAmount).toBe('49.2')
  await around.backend.answer({ path: orderPath, body: { code: 200, data: { orderNo: 17 } } })
  await checkout.submit()
  expect((await around.backend.requests(orderPath))[0].body).toEqual({
    calendarId: '1701-2027-01-01',
    payMethod: 3,
    count: 3,
    remarks: '',
    couponOrderNos: [coupon.orderNo],
  })
  expect(pages.current).toMatchObject({ path: '/paymentPage', input: { orderNo: '17' } })
})

test.each([
  ['2027-01-02', 2, '60', true],
  ['2027-01-03', 5, null, false],
  ['2027-01-04', 0, null, false],
  ['2027-01-05', 5, null, false],
  ['2027-01-06', 0, null, false],
  ['2027-01-07', 5, '0', true],
])('for eight tickets on %s offers %i for %s', async (date, count, amount, isReady) => {
  checkout.count = 8
  checkout.selectDate(date)
  await priced()
  expect([checkout.count, checkout.payableAmount, checkout.isReady]).toEqual([count, amount, isReady])
})

test('keeps the day, the count and the coupon when reloading', async () => {
  checkout.selectDate('2027-01-02')
  checkout.setCount(2)
  await priced()
  await checkout.coupons.select(checkout.coupons.usableCoupons[1])
  await answerWith(calendar)
  await checkout.loadAndMarkCompleted()
  await priced()
  expect([checkout.selectedDate, checkout.count, checkout.payableAmount]).toEqual(['2027-01-02', 2, '49.5'])
})

test('accepts a calendar that is empty or has an unreadable day', async () => {
  await open([])
  expect([checkout.selectedDate, checkout.count, checkout.isReady]).toEqual([null, 0, false])
  await open([day(null), day('2027-01-02')])
  expect([checkout.selectedDate, checkout.count]).toEqual(['2027-01-02', 1])
})

test('opens the orders above the first page after an order of free tickets', async () => {
  checkout.selectDate('2027-01-07')
  await priced()
  await around.backend.answer({ path: orderPath, body: { code: 200, data: { orderNo: '1', isPay: false } } })
  await checkout.submit()
  expect(pages.routes.map(({ path }) => path).slice(1)).toEqual(['/myOrder'])
  expect(toasts.at(-1)).toBe('购买成功')
})

test('marks each day of the calendar sheet with its price or the reason why it can’t be ordered', () => {
  const settings = calendarSettings(checkout.calendar, '2027-01-02')
  expect(settings).toMatchObject({
    firstDate: '2027-01-01',
    lastDate: '2027-01-07',
    selectedDate: '2027-01-02',
  })
  expect(Object.values(settings.markTexts!)).toEqual(['￥19.9', '￥30.0', '不可售', '售罄', '￥', '免费'])
  expect(settings.disabledDates).toEqual(['2027-01-03', '2027-01-04', '2027-01-06'])
})
