import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { openSchool } from '../routes'
import { SchoolDetailController } from './SchoolDetailController'
import { clearToasts, toasts } from '@/framework/overlays/testToasts'

const around = useBackend()
useTestPages('/schoolDetail', '/schoolEnter', '/mySchoolComment', '/mySchoolCommentList')
const info = '/v2/course/info'
const reviews = '/v2/courseEvaluate/page'
const order = '/v2/course/order/myInfo'
const refund = '/v2/course/order/userRefund'
const me = '13800000000'

const open = async (fields: object = {}) => {
  const data = { id: '9', learnId: 509, ...fields }
  await around.backend.answer({ path: info, body: { code: 200, data } })
  return (await openController(SchoolDetailController, '/schoolDetail', { arguments: { id: '9' } }))
    .controller
}

test.each([
  { course: {}, sees: 'visitor', offers: '立即报名', to: ['/schoolEnter', { id: '9' }] },
  { course: { state: 8, stateName: '已满员' }, sees: 'visitor', offers: '已满员' },
  {
    course: { courseRole: true, joined: true },
    sees: 'teacher',
    offers: '查看评价',
    to: ['/mySchoolCommentList', { id: '9' }],
  },
  {
    course: { joined: true },
    sees: 'learner',
    offers: '查看评价',
    to: ['/mySchoolCommentList', { id: '9', userId: me }],
  },
  {
    course: { joined: true },
    mayReview: true,
    sees: 'learner',
    offers: '立即评价',
    to: ['/mySchoolComment', { id: '9', leanId: '509' }],
  },
])('offers a $sees $offers', async ({ course, mayReview = false, sees, offers, to }) => {
  await around.backend.answer({ path: order, body: { code: 200, data: { allowComment: mayReview } } })
  const detail = await open(course)
  expect([detail.viewer, detail.mainButton.text]).toEqual([sees, offers])
  const [asked] = await around.backend.requests(reviews)
  const query = { courseId: '9', userId: sees === 'learner' ? me : '' }
  expect(asked?.body.query).toEqual(sees === 'teacher' ? undefined : query)
  void detail.mainButton.run?.()
  expect([pages.current!.path, pages.current!.input]).toEqual(to ?? ['/schoolDetail', { id: '9' }])
})

test('shows a course even if its reviews and progress fail to load', async () => {
  for (const path of [reviews, order]) await around.backend.answer({ path, status: 500 })
  const detail = await open({ joined: true })
  expect(detail.loadingStatus).toBe(QVLoadingStatus.completed)
  expect([detail.reviews, detail.progress, detail.mainButton.text]).toEqual([null, null, '查看评价'])
  expect((await open({ id: null })).loadingStatus).toBe(QVLoadingStatus.failed)
})

test.each([
  { code: 200, message: '已提交', isDone: true },
  { code: 500, message: '课程已开始', isDone: false },
  { code: 500, message: undefined, isDone: false },
])('shows the response $code to a refund on a sheet', async ({ code, message, isDone }) => {
  const detail = await open({ joined: true })
  clearToasts()
  await around.backend.answer({ path: refund, body: { code, message } })
  await detail.refund()
  const { props } = pages.routes.at(-1)!.view.props as { props: object }
  expect([props, toasts]).toEqual([{ isDone, message: message ?? '' }, []])
  expect((await around.backend.requests(refund))[0].body).toEqual({ id: '509' })
})

test('keeps only one course page open', () => {
  void openSchool({ id: '1' })
  void pages.open('/mySchoolCommentList')
  void openSchool({ id: '2' })
  void openSchool({ id: '2' })
  expect(pages.routes.map(({ path, input }) => [path, input.id])).toEqual([
    ['/', undefined],
    ['/mySchoolCommentList', undefined],
    ['/schoolDetail', '2'],
  ])
})
