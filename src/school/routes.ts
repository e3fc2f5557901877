import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'

const [list, detail, own] = routes(
  { path: '/schoolList', page: comingPage },
  { path: '/schoolDetail', page: comingPage },
  { path: '/mySchool', page: comingPage, guarded: true },
)
export const schoolRoutes: RouteRow[] = [
  list,
  detail,
  own,
  { path: '/schoolEnter', page: comingPage },
  { path: '/schoolSearch', page: comingPage },
  { path: '/schoolCourseCalendar', page: comingPage, guarded: true },
  { path: '/schoolCourseTimeline', page: comingPage, guarded: true },
  { path: '/mySchoolCourse', page: comingPage, guarded: true },
  { path: '/mySchoolComment', page: comingPage, guarded: true },
  { path: '/mySchoolCommentList', page: comingPage, guarded: true },
  { path: '/mySchoolCourseCode', page: comingPage, guarded: true },
  { path: '/mySchoolQuickAttendClass', page: comingPage, guarded: true },
  { path: '/mySchoolDoneLessons', page: comingPage, guarded: true },
]

/** All courses of the current community. */
export const openCourses = () => list.open()
export const openSchool = (id: string | null) => detail.open({ id })

/** "0": as one who learns, "1": as a lecturer. */
export const openMySchool = (identity: string) => own.open({ identity })

/** What the user learns in one community. */
export const openMyCoursesOf = (communityId: string) => own.open({ communityId })
