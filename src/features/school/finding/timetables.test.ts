import { expect, test } from 'vitest'
import { formatDate } from '@/data/dates'
import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { CourseDaysController } from './CourseDaysController'
import { CourseTimelineController } from './timeline/CourseTimelineController'

const around = useBackend()
useTestPages('/schoolCourseCalendar', '/schoolCourseTimeline')

const answer = (path: string, ...answers: unknown[]) =>
  Promise.all(answers.map((data) => around.backend.answer({ path, body: { code: 200, data } })))
const bodies = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

test('loads the courses of a month and keeps those of other months', async () => {
  const path = '/v2/course/courseCalendar'
  const piano = { id: 7, name: '钢琴', isPay: true }
  await answer(path, [
    { date: '2024-02-29', courseList: [piano] },
    { date: '2024-02-01' },
    { courseList: [piano] },
    'broken',
  ])
  const { controller } = await openController(CourseDaysController, '/schoolCourseCalendar')
  Object.assign(controller, { communityId: '2', first: '2024-02-01', last: '2024-02-29' })
  await answer(path, [{ date: '2024-02-29', courseList: [piano] }])
  await controller.loadAndMarkCompleted()
  expect(controller.on('2024-02-29')).toEqual([
    expect.objectContaining({ id: '7', name: '钢琴', isPay: true }),
  ])
  expect(controller.on('2024-02-01')).toEqual([])

  Object.assign(controller, { first: '2024-03-01', last: '2024-03-31' })
  await answer(path, null)
  await controller.loadAndMarkCompleted()
  expect(controller.on('2024-02-29')).toHaveLength(1)
  expect((await bodies(path)).slice(1)).toEqual([
    { startTime: '2024-02-01', endTime: '2024-02-29', courseType: 1, communityId: '2' },
    { startTime: '2024-03-01', endTime: '2024-03-31', courseType: 1, communityId: '2' },
  ])
})

test.each([
  ['2024-05-17 14:23:11', '2024-05-17'],
  ['someday', formatDate(new Date())],
  [undefined, formatDate(new Date())],
])('opens the timeline for the date %s at %s', async (date, day) => {
  const path = '/v2/courseLesson/courseLessonCalendar'
  const hours = { startTime: `${day} 09:00:00`, endTime: `${day} 10:30:00` }
  await answer(path, [
    { title: '静物', ...hours },
    { title: '没有时间' },
    { title: '错', ...hours, endTime: '晚' },
  ])
  const { controller } = await openController(CourseTimelineController, '/schoolCourseTimeline', {
    parameters: date === undefined ? {} : { date },
  })
  expect(controller.entries.map(({ data }) => data.title)).toEqual(['静物'])
  expect(await bodies(path)).toEqual([{ startTime: day, endTime: day, courseType: 1, communityId: '' }])

  // An enrolment changes the colour of the course.
  markCoursesChanged()
  await expect.poll(async () => (await bodies(path)).length).toBe(2)
})

test('distinguishes days that failed to load from days without courses', async () => {
  const refuse = (path: string) => around.backend.answer({ path, body: { code: 500, message: '系统繁忙' } })
  const { controller: month } = await openController(CourseDaysController, '/schoolCourseCalendar')
  const [february, march] = [
    { first: '2024-02-01', last: '2024-02-29' },
    { first: '2024-03-01', last: '2024-03-31' },
  ]
  await month.show(february)
  await refuse('/v2/course/courseCalendar')
  await month.show(march)
  expect([month.loadingStatus, month.refusal]).toEqual([QVLoadingStatus.failed, '系统繁忙'])
  expect([february, march].map(({ last }) => month.hasFailed(last))).toEqual([false, true])
  await month.loadAndMarkCompleted()
  await refuse('/v2/course/courseCalendar')
  await month.show(february)
  expect(month.loadingStatus).toBe(QVLoadingStatus.completed)

  const { controller: timeline } = await openController(CourseTimelineController, '/schoolCourseTimeline')
  await refuse('/v2/courseLesson/courseLessonCalendar')
  await timeline.showDay('2024-03-01')
  expect(timeline.loadingStatus).toBe(QVLoadingStatus.failed)
})
