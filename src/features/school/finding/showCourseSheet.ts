import { pages } from '@/framework/navigation/pageStack'
import CourseSheet from './CourseSheet.vue'

export const showCourseSheet = (courseId: string) => void pages.show(CourseSheet, { courseId }, 'sheet')
