import { pages, type Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [course, enrolment, reviewEditor, reviews] = routes(
  { path: '/schoolDetail', page: () => import('./detail/SchoolDetailPage.vue') },
  { path: '/schoolEnter', page: () => import('./enrolment/SchoolEnterPage.vue') },
  { path: '/mySchoolComment', page: () => import('./reviews/CourseReviewEditorPage.vue'), guarded: true },
  { path: '/mySchoolCommentList', page: () => import('./reviews/CourseReviewListPage.vue'), guarded: true },
)
const [own, map, checkInCode, lesson, doneLessons] = routes(
  { path: '/mySchool', page: () => import('./own/MySchoolPage.vue'), guarded: true },
  { path: '/mySchoolCourse', page: () => import('./map/LearningMapPage.vue'), guarded: true },
  {
    path: '/mySchoolCourseCode',
    page: () => import('./attendance/MySchoolCourseCodePage.vue'),
    guarded: true,
  },
  {
    path: '/mySchoolQuickAttendClass',
    page: () => import('./lesson/QuickAttendClassPage.vue'),
    guarded: true,
  },
  {
    path: '/mySchoolDoneLessons',
    page: () => import('./attendance/MySchoolDoneLessonsPage.vue'),
    guarded: true,
  },
)
const [list, search, calendar, timeline] = routes(
  { path: '/schoolList', page: () => import('./finding/list/SchoolListPage.vue') },
  { path: '/schoolSearch', page: () => import('./search/SchoolSearchPage.vue') },
  {
    path: '/schoolCourseCalendar',
    page: () => import('./finding/calendar/CourseCalendarPage.vue'),
    guarded: true,
  },
  {
    path: '/schoolCourseTimeline',
    page: () => import('./finding/timeline/CourseTimelinePage.vue'),
    guarded: true,
  },
)
export const schoolRoutes = [
  ...[course, enrolment, reviewEditor, reviews],
  ...[own, map, checkInCode, lesson, doneLessons],
  ...[list, search, calendar, timeline],
]

/** The page of a course. There is never more than one. */
export function openSchool(id: string | null) {
  const others = pages.routes.filter(({ path }) => path === course.path)
  if (pages.current?.isFor(course.path, { id })) return Promise.resolve(undefined)
  const closed = course.open({ id })
  pages.remove(others)
  return closed
}
export const openEnrolment = (id: string | null) => enrolment.open({ id })

/** For a learner, who is known by their own record of the course. */
export const openCourseReviewEditor = (id: string | null, leanId: string | null) =>
  reviewEditor.open({ id, leanId })
/** What everybody says of a course, or one user. */
export const openCourseReviews = (id: string | null, userId?: string) =>
  reviews.open(userId === undefined ? { id } : { id, userId })

/** "0": as one who learns, "1": as a lecturer. */
export const openMySchool = (identity: string, placing?: Placing) => own.open({ identity }, placing)

/** What the user learns in one community. */
export const openMyCoursesOf = (communityId: string) => own.open({ communityId })

/** By the id of the lesson in the learner's own record of the course. */
export const openCheckInCode = (id: string | null) => checkInCode.open({ id })
/** What is taught or learnt now: for the teacher, or for the learner with this record of the course. */
export const openLesson = (identity: string, courseId?: string) =>
  lesson.open(courseId === undefined ? { identity } : { identity, courseId })
export const openDoneLessons = (id: string) => doneLessons.open({ id })

/** All courses of the current community. */
export const openCourses = () => list.open()
export const openCourseSearch = () => search.open()
/** Of one community, like the lessons of a day. */
export const openCourseCalendar = (communityId: string) => calendar.open({ communityId })
export const openDayOfCourses = (date: string, communityId: string) => timeline.open({ date, communityId })
