/*
 * Checks the payment requests against the test backend: first a whole card payment, then how odd
 * responses are read.
 */
import { expect, test } from 'vitest'
import { useBackend } from '@/net/testBackend'
import { fetchPayMethods, fetchPayState, requestPayment } from './payments'

const around = useBackend()
const orderNo = '202612010100000001'

test('pays an order by card, and only once', async () => {
  // The last method is the one that offers cards in the backend's default answer.
  const [card] = (await fetchPayMethods(orderNo)).at(-1)!.cardVOList
  expect(await fetchPayState(orderNo)).toMatchObject({ payAmount: 66, payStatus: 0, remainingTime: 900 })

  expect((await requestPayment(orderNo, 4, card)).payStatus).toBe(1)
  // The server itself refuses a second payment, which the cashier relies on.
  await expect(requestPayment(orderNo, 4, card)).rejects.toThrow('订单已支付')
  expect(await fetchPayState(orderNo)).toMatchObject({ payStatus: 1, remainingTime: 0 })

  const [{ cardVOList }] = (await fetchPayMethods(orderNo)).slice(-1)
  // The card pays its own price of 62.7, not the 66 due before. Balances are texts, hence
  // `Number`.
  expect(Number(card.balance) - Number(cardVOList[0].balance)).toBeCloseTo(62.7)
})

test('reads amounts in any notation and skips unreadable payment methods', async () => {
  const data = { payAmount: 25, totalAmount: 25.5 }
  await around.backend.answer({ path: '/v2/pay/payState', body: { code: 200, data } })
  expect(await fetchPayState(orderNo)).toMatchObject({
    payAmount: 25,
    totalAmount: 25.5,
    remainingTime: null,
  })

  // '?' is dropped, as are null and 7 among the cards. The text '6' becomes 6, the number 846
  // becomes '846', 0 becomes false, and the absent `checked` becomes null.
  const methods = [
    '?',
    { payMethod: '6', cardVOList: null },
    { payMethod: 4, cardVOList: [null, 7, { cardNo: 846, balance: '88.50', disabled: 0 }] },
  ]
  await around.backend.answer({ path: '/v2/pay/getPayMethod', body: { code: 200, data: methods } })
  expect(await fetchPayMethods(orderNo)).toMatchObject([
    { payMethod: 6, cardVOList: [], discountVOList: [] },
    { payMethod: 4, cardVOList: [{ cardNo: '846', balance: '88.50', disabled: false, checked: null }] },
  ])
})
