/*
 * Lists the lessons between two days, grouped by day for one route and one by one for the other;
 * both draw on `lessonsIn`.
 */
import type { Call, Routes } from '../routes.ts'
import { lessonOf } from './courseResponses.ts'
import { enrolmentsOf } from './enrolments.ts'
import { coursesIn } from './sampleCourses.ts'

/**
 * The Swedish format starts with year, month and day in local time. Such strings sort like dates,
 * so `lessonsIn` can compare them directly, with both ends included.
 */
const dayOf = (date: Date) => date.toLocaleString('sv').slice(0, 10)

function lessonsIn({ world, body }: Call) {
  const { startTime, endTime, communityId }: Record<string, string> = body
  return coursesIn(world, communityId)
    .flatMap((course) => course.lessons.map((lesson) => ({ course, lesson, day: dayOf(lesson.start) })))
    .filter(({ day }) => day >= startTime && day <= endTime)
}

export const timetableRoutes: Routes = {
  'POST /v2/course/courseCalendar'(call) {
    const own = enrolmentsOf(call.world, call.user).map(({ course }) => course)
    // Days come out in the order they are first met, which follows the courses rather than the
    // calendar. A day without lessons is left out.
    const days: Record<string, object[]> = {}
    for (const { course, day } of lessonsIn(call)) {
      days[day] ??= []
      days[day].push({ id: course.id, name: course.title, isPay: own.includes(course) })
    }
    return Object.entries(days).map(([date, courseList]) => ({ date, courseList }))
  },
  'POST /v2/courseLesson/courseLessonCalendar': (call) =>
    lessonsIn(call).map(({ course, lesson }) => lessonOf(call, course, lesson)),
}
