import { pages } from '@/framework/navigation/pageStack'
import CourseSheet from './CourseSheet.vue'

/** Shows a course above the timetable that it was found in. */
export const showCourseSheet = (courseId: string) => void pages.show(CourseSheet, { courseId }, 'sheet')
