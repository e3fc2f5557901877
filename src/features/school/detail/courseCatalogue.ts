import type { CourseOrderLesson } from '../courseOrders'
import type { CourseLessonItem } from '../courseRecords'

interface CatalogueRow {
  title: string
  day: string
  time: string
  isCurrent: boolean
}

/** Splits "1月3日 09:30-11:00" into day and time. A text without a space is used for both. */
function rowOf(lesson: { title: string | null; timeFormat: string | null } | null, isCheck: number | null) {
  const time = lesson?.timeFormat ?? ''
  const row: CatalogueRow = {
    title: lesson?.title ?? '',
    day: time.split(' ')[0],
    time: time.split(' ').at(-1)!,
    isCurrent: isCheck === 1,
  }
  return row
}

/** With a learner's own lessons, `isCurrent` marks the attended ones. */
export function catalogueOf(own: CourseOrderLesson[] | null, lessons: CourseLessonItem[] | null) {
  const rows = own
    ? own.map(({ courseLessonInfo, isCheck }) => rowOf(courseLessonInfo, isCheck))
    : (lessons ?? []).map((lesson) => rowOf(lesson, lesson.isCheck))
  return { rows, reached: rows.findLastIndex(({ isCurrent }) => isCurrent) + 1 }
}
