import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { MySchoolCommentController } from './MySchoolCommentController'

const around = useBackend()
useTestPages('/mySchoolComment')
const save = '/v2/courseEvaluate/save'

const open = async () =>
  (
    await openController(MySchoolCommentController, '/mySchoolComment', {
      arguments: { id: '5', leanId: '505' },
    })
  ).controller
const sent = async () => (await around.backend.requests(save)).map(({ body }) => body)

test('sends a review once and unchanged, and keeps it after a failure', async () => {
  await around.backend.answer({ path: '/v2/course/order/myInfo', status: 500 })
  const review = await open()
  review.entries.content = ' 很喜欢\n'
  await around.backend.answer({ path: save, status: 500 })
  await expect(review.send()).rejects.toThrow()
  expect([review.entries.content, review.page.isOpen]).toEqual([' 很喜欢\n', true])
  await Promise.all([review.send(), review.send()])
  expect(review.page.isOpen).toBe(false)
  expect(await sent()).toEqual(Array(2).fill({ courseId: '5', content: ' 很喜欢\n' }))
})

test('treats a review as sent if the server has it but the response was lost', async () => {
  const review = await open()
  review.entries.content = '茉莉花很香'
  await around.backend.answer({ path: save, drop: 'answer' })
  await review.send()
  expect([review.page.isOpen, (await sent()).length]).toEqual([false, 1])
})

test('rejects a blank review', async () => {
  const review = await open()
  await expect.poll(() => review.order.courseTitle).toBe('古筝小组课')
  review.entries.content = ' \n '
  await review.send()
  expect([toasts.at(-1), review.entries.content]).toEqual(['请输入评价内容', ''])
  expect(await sent()).toEqual([])
})
