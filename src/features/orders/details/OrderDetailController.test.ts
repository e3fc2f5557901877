import { answerQuestion, attachToPage } from '@/framework/controllers/testPages'
import { expect, test } from 'vitest'
import { notifyLogout } from '@/framework/controllers/liveControllers'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { sampleOrder } from '../testOrders'
import { ActivityOrderDetailController } from './activity/ActivityOrderDetailController'
import { ScenicOrderDetailController } from './scenic/ScenicOrderDetailController'

const around = useBackend()
const info = '/v2/activity/order/info'

const openDetail = async (number: number) => {
  const { orderNo } = sampleOrder(1, number)
  const detail = attachToPage(new ActivityOrderDetailController(), { orderNo })
  await detail.loadAndMarkCompleted()
  return detail
}

test('shows an order whose countdown and code fail to load', async () => {
  await around.backend.answer({ path: '/v2/pay/payState', status: 500 })
  await around.backend.answer({ path: '/v2/qrCode/orderV3', drop: true })
  const detail = await openDetail(1)
  expect([detail.loadingStatus, detail.status]).toEqual([QVLoadingStatus.completed, 1])
  await expect.poll(() => around.backend.requests('/v2/qrCode/orderV3')).toHaveLength(1)
  await detail.loadAndMarkCompleted()
  await expect.poll(() => detail.secondsLeft).toBeGreaterThan(0)
})

test.each([null, {}])('can load again after the response %j', async (data) => {
  await around.backend.answer({ path: info, body: { code: 200, data } })
  const detail = await openDetail(1)
  expect(detail.loadingStatus).toBe(QVLoadingStatus.failed)
  await detail.loadAndMarkCompleted()
  expect([detail.loadingStatus, detail.status]).toEqual([QVLoadingStatus.completed, 1])
})

test('keeps a cancellation that is newer than the response', async () => {
  const detail = await openDetail(1)
  await around.backend.answer({ path: info, delay: 300, body: { code: 200, data: detail.order } })
  await around.backend.answer({ path: info, status: 500 })
  const loading = detail.loadAndMarkCompleted()
  const cancelled = detail.cancel()
  await answerQuestion(true)
  await cancelled
  expect(detail.status).toBe(0)
  await loading
  expect(detail.status).toBe(0)
})

test('reloads the order when the response to a cancellation is lost', async () => {
  const detail = await openDetail(1)
  await around.backend.answer({ path: '/v2/activity/order/cancel', drop: true })
  await around.backend.answer({ path: info, body: { code: 200, data: { ...detail.order, orderStatus: 0 } } })
  const cancelled = detail.cancel()
  await answerQuestion(true)
  await cancelled
  await expect.poll(() => detail.status).toBe(0)
})

test('closes when the user signs out', async () => {
  const detail = await openDetail(1)
  notifyLogout()
  expect(detail.page.isOpen).toBe(false)
})

test('offers to load a failed code again, and keeps a known one unless the order was used', async () => {
  await around.backend.answer({ path: '/v2/qrCode/orderV3', drop: true })
  const detail = await openDetail(2)
  await expect.poll(() => detail.lacksCodes).toBe(true)
  detail.retryCodes()
  await expect.poll(() => detail.codes).toHaveLength(1)
  await around.backend.answer({ path: '/v2/qrCode/orderV3', drop: true })
  await detail.loadAndMarkCompleted()
  await around.backend.idle()
  expect(detail.codes).toHaveLength(1)

  await around.backend.answer({ path: info, body: { code: 200, data: { ...detail.order, orderStatus: 9 } } })
  await around.backend.answer({ path: '/v2/qrCode/orderV3', drop: true })
  await detail.loadAndMarkCompleted()
  await expect.poll(() => detail.codes).toEqual([])
})

test('shows one placeholder while the codes of partly used tickets load', async () => {
  const detail = attachToPage(new ScenicOrderDetailController(), { orderNo: sampleOrder(17, 4).orderNo })
  await detail.loadAndMarkCompleted()
  expect(detail.awaitedCodes).toBe(1)
  await expect.poll(() => detail.codes).toHaveLength(2)
})
