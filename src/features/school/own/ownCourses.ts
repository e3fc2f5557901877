import type { SchoolCourse } from '@/shared/courses/SchoolCourse'
import type { MyCourseOrderItem } from '../courseOrders'

export type LearnerStep = 'signIn' | 'review' | 'readReview'

export interface OwnCourse {
  id: string | null
  /** Id of the learner's enrolment, or null for a teacher. */
  recordId: string | null
  title: string
  picture: string | null
  lessonCount: number
  /** Number of past lessons or, for a learner, of attended ones. */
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
