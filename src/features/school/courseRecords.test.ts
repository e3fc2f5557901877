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
])('keeps the notation of the price %s, because only 0.0 is free', (sent, price) => {
  expect(CourseInfo.fromJson(decodeJson(`{"price":${sent}}`)).price).toBe(price)
})

test('reads courses and lessons with null records', () => {
  const course = CourseInfo.fromJson({ lessonList: [{ coursePromoterInfo: null }], imGroupChat: null })
  expect([course.lessonList![0].coursePromoterInfo, course.imGroupChat]).toEqual([null, null])
  const order = MyCourseOrderInfo.fromJson({ courseOrderLessonList: [{ courseLessonInfo: null }] })
  expect(order.courseOrderLessonList![0].courseLessonInfo).toBeNull()
})
