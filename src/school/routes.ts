import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'

const [detail, own] = routes(
  { path: '/schoolDetail', page: comingPage },
  { path: '/mySchool', page: comingPage, guarded: true },
)
export const schoolRoutes: RouteRow[] = [
  detail,
  own,
  { path: '/schoolList', page: comingPage },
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

export const openSchool = (id: string | null) => detail.open({ id })

/** "0": as one who learns, "1": as a lecturer. */
export const openMySchool = (identity: string) => own.open({ identity })
