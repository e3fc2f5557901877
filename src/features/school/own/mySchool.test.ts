import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { useBackend } from '@/net/testBackend'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { MyCourseOrderItem } from '../courseOrders'
import { MySchoolController } from './MySchoolController'
import { learntCourse } from './ownCourses'

const around = useBackend()
useTestPages('/mySchool', '/mySchoolQuickAttendClass', '/mySchoolComment', '/mySchoolCommentList')
const list = '/v2/course/order/myList'

test.each<[Partial<MyCourseOrderItem>, string | null]>([
  [{ currentDayHasCourse: true, finishLessonCount: 3, allowComment: true }, 'signIn'],
  [{ finishLessonCount: 0, allowComment: true }, null],
  [{ allowComment: true }, null],
  [{ finishLessonCount: 1, allowComment: true }, 'review'],
  [{ finishLessonCount: 1 }, 'readReview'],
])('derives from %o the next step %s', (fields, step) => {
  const courseInfo = SchoolCourse.make({ finishLessonCount: 7 })
  const course = learntCourse(MyCourseOrderItem.make({ ...fields, courseInfo }))
  expect([course.step, course.doneCount]).toEqual([step, fields.finishLessonCount ?? 0])
})

test('opens each step with the ids of its page and reloads the courses after a lesson', async () => {
  const { controller: school } = await openController(MySchoolController, '/mySchool', {
    arguments: { identity: '0', communityId: '1' },
  })
  expect(school.running.map(({ step }) => step)).toEqual(['signIn', 'review', 'readReview'])
  const opened = []
  for (const course of school.running) {
    const done = school.takeStep(course)
    opened.push([pages.current!.path, pages.current!.input])
    pages.current!.close()
    await done
  }
  expect(opened).toEqual([
    ['/mySchoolQuickAttendClass', { identity: '0', courseId: '504' }],
    ['/mySchoolComment', { id: '5', leanId: '505' }],
    ['/mySchoolCommentList', { id: '6', userId: '13800000000' }],
  ])
  const requests = () => around.backend.requests(list)
  await expect
    .poll(async () => (await requests()).map(({ query }) => query))
    .toEqual([{ communityId: '1' }, { communityId: '1' }])
})

test('shows a teacher their courses and whether there is a lesson today', async () => {
  const { controller: school } = await openController(MySchoolController, '/mySchool', {
    arguments: { identity: '1' },
  })
  expect([school.running.length, school.finished.length, school.canTeach]).toEqual([1, 1, true])
  void school.teach()
  expect(pages.current!.input).toEqual({ identity: '1' })
  expect(await around.backend.requests(list)).toEqual([])
})
