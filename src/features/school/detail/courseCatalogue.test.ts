import { expect, test } from 'vitest'
import { CourseOrderLesson } from '../courseOrders'
import { CourseLessonItem } from '../courseRecords'
import { catalogueOf } from './courseCatalogue'

const lessons = (...checks: number[]) =>
  checks.map((isCheck) =>
    CourseLessonItem.make({ isCheck, title: '水彩', timeFormat: '1月3日 周日 09:30-11:00' }),
  )

test.each([
  [[0, 0], 0],
  [[0, 0, 1, 0, 0], 3],
  [[1, 0, 1, 0], 3],
])('finds with the marks %j that the course has reached lesson %i', (checks, reached) => {
  expect(catalogueOf(null, lessons(...checks)).reached).toBe(reached)
})

test('splits a time into day and hours, or uses a single word for both', () => {
  const [dated] = catalogueOf(null, lessons(1)).rows
  expect(dated).toEqual({ title: '水彩', day: '1月3日', time: '09:30-11:00', isCurrent: true })
  const own = [CourseOrderLesson.fromJson({ courseLessonInfo: { timeFormat: '待定' }, courseId: 1 })]
  expect(catalogueOf(own, lessons(1)).rows).toEqual([
    { title: '', day: '待定', time: '待定', isCurrent: false },
  ])
})

test('shows a learner’s own lessons instead of the course’s, even if there are none', () => {
  expect(catalogueOf([], lessons(1)).rows).toEqual([])
  expect(catalogueOf(null, null).rows).toEqual([])
})
