import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import CourseRoleSheet from './CourseRoleSheet.vue'

/** Returns "0" for a student and "1" for a teacher. */
export const chooseCourseRole = () => showAppBottomSheet<string>(CourseRoleSheet)
