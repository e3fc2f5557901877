import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { ActivityRefundReviewController } from './ActivityRefundReviewController'
import { Decision } from './refundRequests'

const around = useBackend()
const auditPath = '/v2/activity/order/refundApplyAudit'

async function open() {
  signInAs('13900000000')
  const review = attachToPage(new ActivityRefundReviewController(), { id: '1' }, '/courseActivityRefundUser')
  await review.loadAndMarkCompleted()
  /** The newest two requests, which await a decision. */
  const rows = () => review.items!.slice(0, 2).map((item) => [item.orderStatus, review.awaitsDecision(item)])
  return { review, rows }
}

test('shows a decision in the list at once and allows no second one', async () => {
  const { review, rows } = await open()
  expect(rows()).toEqual([
    [6, true],
    [6, true],
  ])
  // The server hasn't processed the decision yet.
  await around.backend.answer({ path: auditPath, body: { code: 200 } })
  await review.audit(review.items![0], Decision.reject)
  await review.audit(review.items![1], Decision.approve)
  await expect.poll(rows).toEqual([
    [6, false],
    [7, false],
  ])
})

test.each([
  ['approval', Decision.approve],
  ['rejection', Decision.reject],
])('notes the %s of a refund although the response is lost', async (_, decision) => {
  const { review } = await open()
  const [request] = review.items!
  await around.backend.answer({ path: auditPath, drop: 'answer' })
  await review.audit(request, decision)
  expect([review.awaitsDecision(request), toasts]).toEqual([false, []])
  expect(await around.backend.requests(auditPath)).toHaveLength(1)
})

test('skips an unreadable row without ending the list', async () => {
  const { review } = await open()
  const rows = [
    { orderNo: '1', price: 'free' },
    ...Array.from({ length: 9 }, (_, row) => ({ orderNo: `${row + 2}` })),
  ]
  const path = '/v2/activity/order/usersByActivityId'
  await around.backend.answer({ path, body: { code: 200, data: rows } })
  await review.loadAndMarkCompleted()
  expect([review.items!.length, review.pagingState.page]).toEqual([9, 2])
})

test('allows another decision after the server has refused one', async () => {
  const { review, rows } = await open()
  await around.backend.answer({ path: auditPath, body: { code: 500, message: '服务器忙' } })
  await expect(review.audit(review.items![0], Decision.approve)).rejects.toThrow('服务器忙')
  expect(rows()[0]).toEqual([6, true])
})
