/*
 * Runs the cashier's controller against a scripted backend and scripted phone apps. Most tests
 * open the page, queue answers for the next requests or app calls, tap through the controller, and
 * then check the toasts, the open pages and the requests sent. The order of queuing matters,
 * because an answer is used up by the next matching call. `cashier` and `closed` are shared
 * variables that `open` sets anew.
 */
import { expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { changedAt } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { pages } from '@/framework/navigation/pageStack'
import { wait } from '@/framework/timing/wait'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import type { Script } from '@/platform/standIn'
import { requestPayment } from '../payments'
import { PaymentController } from './PaymentController'

// The pause after opening an Alipay link ends at once here, except where a test returns a promise
// of its own.
vi.mock('@/framework/timing/wait', () => ({ wait: vi.fn(async () => {}) }))

/**
 * In these scripts `next` queues the outcome of the coming call, and `emit` sends an event that
 * nobody asked for.
 */
const { phone } = globalThis as unknown as { phone: Record<'weChat' | 'alipay' | 'shell' | 'links', Script> }
const around = useBackend()
useTestPages('/paymentPage', '/myOrder')
const orderNo = '202612010100000001'
const state = '/v2/pay/payState'
const payment = '/v2/pay/payment'

let cashier: PaymentController
let closed: Promise<unknown>

async function open(parameters = {}) {
  const page = await openController(PaymentController, '/paymentPage', {
    parameters: { orderNo, ...parameters },
  })
  cashier = page.controller
  closed = page.closed
}

/**
 * Offers a single method without cards, so loading selects it. With 4 the payment goes ahead
 * without a card, because no method offers one.
 */
async function openWith(payMethod: number) {
  await around.backend.answer({ path: '/v2/pay/getPayMethod', body: { code: 200, data: [{ payMethod }] } })
  await open()
}

const sent = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)
/**
 * Read together, since a mix of an old amount with a new method is what must not happen.
 */
const chosen = () => ({
  payType: cashier.payType,
  card: cashier.chosenCard?.cardName,
  due: cashier.payInfo.payAmount,
})
/**
 * Closes the topmost route with the answer, so the dialog must already be open when this is
 * called.
 */
const answerDialog = (answer: boolean) => pages.routes.at(-1)!.close(answer)

test('changes method, card and amount together, and keeps them if the new price fails to load', async () => {
  await open()
  expect(chosen()).toEqual({ payType: 6, card: undefined, due: 66 })
  const [, alipay, cards] = cashier.methods

  await cashier.choosePayMethod(cards)
  const byCard = { payType: 4, card: '澄川里邻里会员卡', due: 62.7 }
  expect(chosen()).toEqual(byCard)

  // Only the next price request fails. The same choice succeeds further down.
  await around.backend.answer({ path: '/v2/pay/compute', status: 500 })
  await expect(cashier.choosePayMethod(alipay)).rejects.toThrow()
  // Neither tap asks for a price: the first method already holds the chosen card, and the second
  // card is disabled.
  await cashier.choosePayMethod(cards)
  await cashier.chooseCard(cards.cardVOList[1])
  expect(chosen()).toEqual(byCard)

  await cashier.choosePayMethod(alipay)
  expect(chosen()).toEqual({ payType: 7, card: undefined, due: 66 })
  // Three requests in all: one for the card, one for the failed switch to Alipay and one for the
  // successful switch.
  expect((await sent('/v2/pay/compute')).map(({ walletId }) => walletId)).toEqual([
    'card13800000000',
    null,
    null,
  ])
})

// Card 甲 is checked too, but in the second method, so it must not be selected.
test('selects the checked card of the first method', async () => {
  const cards = (checked: string) =>
    ['甲', '乙'].map((cardName) => ({ cardName, checked: cardName === checked }))
  const data = [
    { payMethod: 4, cardVOList: cards('乙') },
    { payMethod: 9, cardVOList: cards('甲') },
  ]
  await around.backend.answer({ path: '/v2/pay/getPayMethod', body: { code: 200, data } })
  await open()
  expect([cashier.payType, cashier.chosenCard]).toEqual([4, cashier.methods[0].cardVOList[1]])
})

test('pays once despite several taps, and stays open during the payment', async () => {
  await open()
  await cashier.choosePayMethod(cashier.methods[2])
  // The delay keeps the first payment pending while the other taps arrive.
  await around.backend.answer({ path: payment, delay: 200, body: { code: 200, data: { payStatus: 1 } } })
  const first = cashier.pay()
  await cashier.pay()
  await cashier.choosePayMethod(cashier.methods[0])
  expect(await cashier.confirmLeaving()).toBe(false)
  // Only the start page and the cashier are open, so leaving has not even opened a dialog.
  expect(pages.routes).toHaveLength(2)
  await first
  // The page has closed by now, so this tap is ignored as well.
  await cashier.pay()
  expect(await sent(payment)).toEqual([
    { orderNo, payType: 4, walletId: 'card13800000000', cardNo: '846013800000000' },
  ])
  expect([await closed, toasts.at(-1)]).toEqual([true, '支付成功'])
})

test('doesn’t repeat a payment that has succeeded despite a lost response', async () => {
  await open()
  await cashier.choosePayMethod(cashier.methods[2])
  await around.backend.answer({ path: payment, drop: true })
  await expect(cashier.pay()).rejects.toThrow()
  expect(cashier.page.isOpen).toBe(true)
  // Pays the order past the controller, which still knows only that its own attempt failed.
  await requestPayment(orderNo, 4, cashier.chosenCard)

  await around.backend.answer({ path: state, drop: true })
  // With the state unknown, the controller must fail rather than send a second payment.
  await expect(cashier.pay()).rejects.toThrow()
  await cashier.pay()
  expect(await closed).toBe(true)
  // One is the dropped request, the other the direct call above. The later attempts add none.
  expect(await sent(payment)).toHaveLength(2)
})

test('finishes at once if the order is already paid', async () => {
  await open()
  await cashier.choosePayMethod(cashier.methods[2])
  await requestPayment(orderNo, 4, cashier.chosenCard)
  // As the first attempt it doesn't check the state beforehand. The payment is refused, and the
  // check after the failure finds the order paid.
  await cashier.pay()
  expect([await closed, toasts.at(-1)]).toEqual([true, '支付成功'])
})

test('finishes without an error if the response is lost but the order is paid', async () => {
  await open()
  await cashier.choosePayMethod(cashier.methods[2])
  // Here the payment takes effect and only its answer is lost, unlike with `drop: true`.
  await around.backend.answer({ path: payment, drop: 'answer' })
  await cashier.pay()
  expect([await closed, toasts.at(-1), (await sent(payment)).length]).toEqual([true, '支付成功', 1])
})

test('checks the payment state before the user leaves after a lost response', async () => {
  await open()
  await cashier.choosePayMethod(cashier.methods[2])
  await around.backend.answer({ path: payment, drop: true })
  await expect(cashier.pay()).rejects.toThrow()
  await requestPayment(orderNo, 4, cashier.chosenCard)

  await around.backend.answer({ path: state, drop: true })
  const leaving = cashier.confirmLeaving()
  // The dialog opens only after the state check has failed, hence the polling.
  await expect
    .poll(() => pages.routes.at(-1)!.view.props)
    .toMatchObject({ title: '暂时无法确认是否已支付，确定离开吗？' })
  answerDialog(false)
  await leaving

  // The state can be read again, so the cashier finishes without a question.
  await cashier.confirmLeaving()
  expect([await closed, pages.routes.length]).toEqual([true, 1])
})

// Null data is read as an empty payment, which counts as unpaid just as status 0 does.
test.each([
  { data: { payStatus: 0 }, toast: '支付失败' },
  { data: null, toast: '支付失败' },
])('reports a failed card payment for the response $data', async ({ data, toast }) => {
  await openWith(4)
  await around.backend.answer({ path: payment, body: { code: 200, data } })
  await cashier.pay()
  expect([cashier.page.isOpen, toasts.at(-1)]).toEqual([true, toast])
})

test('sends nothing without a usable card', async () => {
  // The card isn't marked as checked, so loading selects none although the method offers one.
  const data = [{ payMethod: 4, cardVOList: [{ cardNo: '1' }] }]
  await around.backend.answer({ path: '/v2/pay/getPayMethod', body: { code: 200, data } })
  await open()
  await cashier.pay()
  expect(toasts.at(-1)).toBe('请选择支付卡')
  expect(await sent(payment)).toEqual([])
})

test('accepts one reply from WeChat for each attempt', async () => {
  await openWith(6)
  const reply = (errCode: number, prepayId?: string) =>
    phone.weChat.emit('response', { kind: 'pay', errCode, prepayId })
  // The id that the test backend prepares for this order. A reply that carries it belongs to the
  // current attempt.
  const ours = `13800000000-${orderNo}`
  // No attempt claims a reply of this kind, so the first two launches leave the outcome to the
  // replies sent below.
  phone.weChat.next('pay', { kind: 'none' })
  phone.weChat.next('pay', { kind: 'none' })

  await cashier.pay()
  // Neither this reply nor the one from the mini program may finish the order or end the
  // listening.
  reply(0, 'another order')
  phone.weChat.emit('response', { kind: 'miniProgram', extMsg: 'success' })
  expect(cashier.page.isOpen).toBe(true)
  reply(-2, ours)
  expect(toasts.at(-1)).toBe('用户取消支付')
  // The cancellation has used up the attempt's listener, so even a success without an id changes
  // nothing.
  reply(0)
  expect(cashier.page.isOpen).toBe(true)

  await cashier.pay()
  // This attempt is still checking the state when the success for the previous one arrives and
  // closes the page. It then stops, which is why only two payments are sent.
  const again = cashier.pay()
  reply(0)
  await again
  expect(await closed).toBe(true)
  const { paidPages } = changedAt
  // A repeated success must not mark the payment time again.
  reply(0)
  expect(changedAt.paidPages).toBe(paidPages)
  expect(await sent(payment)).toHaveLength(2)
})

test('allows another attempt after a return from Alipay without a reply, and accepts a late reply', async () => {
  await openWith(7)
  let answer = (_reply: object) => {}
  // The first reply is held back until `answer` is called at the end.
  phone.alipay.next('pay', new Promise((resolve) => (answer = resolve)))
  // The status is a number here, and only the text '9000' counts as paid, so the second attempt
  // leaves the page open.
  phone.alipay.next('pay', { resultStatus: 9000 })
  let isOver = false
  void cashier.pay().then(() => (isOver = true))
  // The event is repeated because the controller starts watching for the return only after the
  // payment request has been answered.
  await expect
    .poll(() => {
      phone.shell.emit('lifecycle', 'resumed')
      return isOver
    })
    .toBe(true)

  await cashier.pay()
  expect(cashier.page.isOpen).toBe(true)
  // This answers the first attempt, although a second one has ended since.
  answer({ resultStatus: '9000' })
  expect(await closed).toBe(true)
})

test('opens the mini program with the order, and handles its reply', async () => {
  await openWith(5)
  // An unknown message ends nothing, so the listener is still there for the failure below.
  phone.weChat.next('launchMiniProgram', { kind: 'miniProgram', extMsg: 'other' })
  await cashier.pay()
  expect(phone.weChat).toMatchObject({ launched: [`pagesCommon/payTypeAppNew?orderNo=${orderNo}`] })
  phone.weChat.emit('response', { kind: 'miniProgram', extMsg: 'fail' })
  expect(toasts.at(-1)).toBe('支付失败')
  // The failure has ended the listening, so this success comes too late.
  phone.weChat.emit('response', { kind: 'miniProgram', extMsg: 'success' })
  expect(cashier.page.isOpen).toBe(true)

  await cashier.pay()
  expect(await closed).toBe(true)
  // The mini program gets only the order number, and the cashier itself requests no payment.
  expect(await sent(payment)).toEqual([])
})

test('opens a link in Alipay, and asks the user for the result unless the cashier has closed', async () => {
  await openWith(3)
  const data = { payInfo: 'https://pay.example/?a=1&b=二' }
  // One answer for each of the three attempts: a link that can't be opened, a user who says no,
  // and a cashier closed during the pause.
  await around.backend.answer({ path: payment, times: 3, body: { code: 200, data } })
  phone.links.next('canOpen', false)
  await cashier.pay()
  expect([pages.routes.length, toasts.at(-1)]).toEqual([2, '打开链接失败！'])

  const answered = cashier.pay()
  await expect.poll(() => pages.routes.length).toBe(3)
  answerDialog(false)
  await answered
  // The link is encoded as a whole, so its own `?`, `&` and `=` stay inside the `url` parameter.
  expect(phone.links).toMatchObject({
    opened: [
      'alipays://platformapi/startapp?appId=20000067&url=https%3A%2F%2Fpay.example%2F%3Fa%3D1%26b%3D%E4%BA%8C',
    ],
  })

  let waited = () => {}
  // Holds the pause open, so the page can close before the question would appear.
  vi.mocked(wait).mockReturnValueOnce(new Promise((resolve) => (waited = resolve)))
  const left = cashier.pay()
  await expect.poll(async () => (await sent(payment)).length).toBe(3)
  cashier.page.close()
  waited()
  await left
  expect(pages.routes).toHaveLength(1)
})

// Only the text '1' limits the next route to paid orders, so 'true' has no effect. Without a next
// route, or with it held back, the cashier closes with true, even if the order wasn't paid.
test.each([
  { parameters: {}, paid: true, result: true, next: '/' },
  { parameters: { nextRoute: '/myOrder' }, paid: true, result: undefined, next: '/myOrder' },
  { parameters: { nextRoute: '/myOrder' }, paid: false, result: undefined, next: '/myOrder' },
  {
    parameters: { nextRoute: '/myOrder', nextRouteOnlySuccess: '1' },
    paid: true,
    result: undefined,
    next: '/myOrder',
  },
  { parameters: { nextRoute: '/myOrder', nextRouteOnlySuccess: '1' }, paid: false, result: true, next: '/' },
  {
    parameters: { nextRoute: '/myOrder', nextRouteOnlySuccess: 'true' },
    paid: false,
    result: undefined,
    next: '/myOrder',
  },
])(
  'opens $next after the cashier with $parameters, paid: $paid',
  async ({ parameters, paid, result, next }) => {
    await open(parameters)
    const { paidLists } = changedAt
    if (paid) cashier.finish()
    else {
      const leaving = cashier.confirmLeaving()
      // The first answer declines to leave and must keep the page open. The second one leaves.
      answerDialog(false)
      await leaving
      expect(cashier.page.isOpen).toBe(true)
      const left = cashier.confirmLeaving()
      answerDialog(true)
      await left
    }
    expect(pages.current!.path).toBe(next)
    if (next !== '/') pages.current!.close()
    expect(await closed).toBe(result)
    // Leaving without payment marks the time too, so this holds for each row.
    expect(changedAt.paidLists).toBeGreaterThan(paidLists)
  },
)

const increase = { title: '价格已变更为 ¥25.0', message: '下单时显示的是 ¥0.0' }

// The first two rows differ only by floating-point noise, and in the third the price has fallen. A
// shown amount of 0 still counts as shown, so a rise to 25 asks.
test.each([
  { shown: 59.7, due: 59.699999999999996, question: undefined },
  { shown: 59.699999999999996, due: 59.7, question: undefined },
  { shown: 66, due: 60, question: undefined },
  { shown: 0, due: 25, question: expect.objectContaining(increase) },
])('asks only if more is due than was shown: $due instead of $shown', async ({ shown, due, question }) => {
  await around.backend.answer({ path: state, body: { code: 200, data: { payAmount: due } } })
  await open({ amount: shown })
  expect(pages.routes.at(-1)!.view.props).toEqual(question)
})

test('closes at once for a paid order', async () => {
  // No amount is given, which is fine, because a paid order finishes before the amount is looked
  // at.
  await around.backend.answer({ path: state, body: { code: 200, data: { payStatus: 1 } } })
  await open({ nextRoute: '/myOrder' })
  expect(pages.current!.path).toBe('/myOrder')
})

test('fails to load without an amount', async () => {
  await around.backend.answer({ path: state, body: { code: 200, data: { payStatus: 0 } } })
  await open()
  expect(cashier.loadingStatus).toBe(QVLoadingStatus.failed)
})
