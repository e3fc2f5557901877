import { expect, test } from 'vitest'
import { apiErrors, ApiFailure, ApiRefusal } from './apiErrors'
import { Delivery } from './Delivery'

test.each([
  ['a refusal', new ApiRefusal({ code: 500, message: '已满员' }), false],
  ['nothing was sent', new ApiFailure(apiErrors.offline), false],
  ['a lost answer', new ApiFailure(apiErrors.receiveTimeout), true],
])('%s says whether the server may have it; an answer ends the doubt', async (_, error, isInDoubt) => {
  const delivery = new Delivery()
  await expect(delivery.follow(Promise.reject(error))).rejects.toBe(error)
  expect(delivery.isInDoubt).toBe(isInDoubt)
  expect(await delivery.follow(Promise.resolve('taken'))).toBe('taken')
  expect(delivery.isInDoubt).toBe(false)
})

test('after a lost answer the next try sends only what has not arrived', async () => {
  const delivery = new Delivery()
  let sent = 0
  const send = async () => {
    sent++
    if (sent < 3) throw new ApiFailure(apiErrors.receiveTimeout)
    return 'new'
  }
  const find = (left: string | undefined) => () => Promise.resolve(left)
  await expect(delivery.once(send, find('an older one'))).rejects.toThrow()
  await expect(delivery.once(send, find(undefined))).rejects.toThrow()
  expect(await delivery.once(send, find('there'))).toBe('there')
  expect(sent).toBe(2)
  expect(await delivery.once(send, find(undefined))).toBe('new')
})
