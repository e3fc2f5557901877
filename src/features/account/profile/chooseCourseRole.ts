import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import CourseRoleSheet from './CourseRoleSheet.vue'

/** "0" for a student, "1" for a teacher, nothing when the user doesn't say. */
export const chooseCourseRole = () => showAppBottomSheet<string>(CourseRoleSheet)
