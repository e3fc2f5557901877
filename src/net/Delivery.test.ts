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
