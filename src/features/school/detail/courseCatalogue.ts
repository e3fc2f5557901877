import type { CourseOrderLesson } from '../courseOrders'
import type { CourseLessonItem } from '../courseRecords'

interface CatalogueRow {
  title: string
  day: string
  time: string
  isCurrent: boolean
}

/** "1月3日 09:30-11:00" has a day and a time; a text without a space is both. */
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

/** The lessons of a course. Of somebody who learns there, those that they were at are marked. */
export function catalogueOf(own: CourseOrderLesson[] | null, lessons: CourseLessonItem[] | null) {
  const rows = own
    ? own.map(({ courseLessonInfo, isCheck }) => rowOf(courseLessonInfo, isCheck))
    : (lessons ?? []).map((lesson) => rowOf(lesson, lesson.isCheck))
  /** How many lessons the course has come to; 0 before the first. */
  return { rows, reached: rows.findLastIndex(({ isCurrent }) => isCurrent) + 1 }
}
