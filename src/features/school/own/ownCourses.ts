import type { SchoolCourse } from '@/shared/courses/SchoolCourse'
import type { MyCourseOrderItem } from '../courseOrders'

/** What can be done with a course now, beside looking at it. */
export type LearnerStep = 'signIn' | 'review' | 'readReview'

/** A course that the user learns or teaches. */
export interface OwnCourse {
  id: string | null
  /** The learner's own record of the course; null for who teaches it. */
  recordId: string | null
  title: string
  picture: string | null
  lessonCount: number
  /** How many lessons are over, or how many the learner was at. */
  doneCount: number
  step: LearnerStep | null
}

const common = (course: SchoolCourse | null) => ({
  title: course?.title ?? '',
  picture: course?.img ?? null,
  lessonCount: course?.lessonCount ?? 0,
})

export const taughtCourse = (course: SchoolCourse): OwnCourse => ({
  ...common(course),
  id: course.id,
  recordId: null,
  doneCount: course.finishLessonCount ?? 0,
  step: null,
})

/** A review can be written once a lesson is done. */
function stepOf({ currentDayHasCourse, finishLessonCount, allowComment }: MyCourseOrderItem) {
  if (currentDayHasCourse) return 'signIn'
  if ((finishLessonCount ?? 0) < 1) return null
  return allowComment ? 'review' : 'readReview'
}

export const learntCourse = (order: MyCourseOrderItem): OwnCourse => ({
  ...common(order.courseInfo),
  id: order.courseId,
  recordId: order.courseInfo?.id ?? '',
  doneCount: order.finishLessonCount ?? 0,
  step: stepOf(order),
})
