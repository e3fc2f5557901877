import { expect, test } from 'vitest'
import { decodeJson } from '@/data/decodeJson'
import { MyCourseOrderInfo } from './courseOrders'
import { CourseInfo } from './courseRecords'

test.each([
  ['0.0', '0.0'],
  ['"0.0"', '0.0'],
  ['0', 0],
  ['99.00', '99.00'],
  ['{}', null],
])('a price that comes as %s stays so: only what is written 0.0 is free', (sent, price) => {
  expect(CourseInfo.fromJson(decodeJson(`{"price":${sent}}`)).price).toBe(price)
})

test('what a course or a lesson doesn’t have may be null', () => {
  const course = CourseInfo.fromJson({ lessonList: [{ coursePromoterInfo: null }], imGroupChat: null })
  expect([course.lessonList![0].coursePromoterInfo, course.imGroupChat]).toEqual([null, null])
  const order = MyCourseOrderInfo.fromJson({ courseOrderLessonList: [{ courseLessonInfo: null }] })
  expect(order.courseOrderLessonList![0].courseLessonInfo).toBeNull()
})
