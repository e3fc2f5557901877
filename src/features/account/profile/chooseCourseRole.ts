import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import CourseRoleSheet from './CourseRoleSheet.vue'

/** Returns "0" for a student, "1" for a teacher, or undefined if the user closes the sheet. */
export const chooseCourseRole = () => showAppBottomSheet<string>(CourseRoleSheet)
