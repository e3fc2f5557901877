import { pages, type Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

export const schoolPages = routes({
  course: { path: '/schoolDetail', page: () => import('./detail/SchoolDetailPage.vue') },
  enrolment: { path: '/schoolEnter', page: () => import('./enrolment/SchoolEnterPage.vue') },
  reviewEditor: {
    path: '/mySchoolComment',
    page: () => import('./reviews/CourseReviewEditorPage.vue'),
    guarded: true,
  },
  reviews: {
    path: '/mySchoolCommentList',
    page: () => import('./reviews/CourseReviewListPage.vue'),
    guarded: true,
  },
  own: { path: '/mySchool', page: () => import('./own/MySchoolPage.vue'), guarded: true },
  map: { path: '/mySchoolCourse', page: () => import('./map/LearningMapPage.vue'), guarded: true },
  checkInCode: {
    path: '/mySchoolCourseCode',
    page: () => import('./attendance/MySchoolCourseCodePage.vue'),
    guarded: true,
  },
  lesson: {
    path: '/mySchoolQuickAttendClass',
    page: () => import('./lesson/QuickAttendClassPage.vue'),
    guarded: true,
  },
  doneLessons: {
    path: '/mySchoolDoneLessons',
    page: () => import('./attendance/MySchoolDoneLessonsPage.vue'),
    guarded: true,
  },
  list: { path: '/schoolList', page: () => import('./finding/list/SchoolListPage.vue') },
  search: { path: '/schoolSearch', page: () => import('./search/SchoolSearchPage.vue') },
  calendar: {
    path: '/schoolCourseCalendar',
    page: () => import('./finding/calendar/CourseCalendarPage.vue'),
    guarded: true,
  },
  timeline: {
    path: '/schoolCourseTimeline',
    page: () => import('./finding/timeline/CourseTimelinePage.vue'),
    guarded: true,
  },
})

type KnownCourse = { id: string | null; img?: string | null; title?: string | null }
/** Closes the pages of other courses. */
export function openSchool({ id, img: picture, title }: KnownCourse) {
  const others = pages.routes.filter(({ path }) => path === schoolPages.course.path)
  if (pages.current?.isFor(schoolPages.course.path, { id })) return Promise.resolve(undefined)
  const closed = schoolPages.course.open({ id }, { preview: { picture, title } })
  pages.remove(others)
  return closed
}
export const openEnrolment = (id: string | null) => schoolPages.enrolment.open({ id })

/** `leanId` is the id of the learner's enrolment. */
export const openCourseReviewEditor = (id: string | null, leanId: string | null) =>
  schoolPages.reviewEditor.open({ id, leanId })
export const openCourseReviews = (id: string | null, userId?: string) =>
  schoolPages.reviews.open(userId === undefined ? { id } : { id, userId })

/** `identity` is "0" for a learner and "1" for a teacher. */
export const openMySchool = (identity: string, placing?: Placing) =>
  schoolPages.own.open({ identity }, placing)

export const openMyCoursesOf = (communityId: string) => schoolPages.own.open({ communityId })

/** `id` is the id of a `CourseOrderLesson`. */
export const openCheckInCode = (id: string | null) => schoolPages.checkInCode.open({ id })
/** `courseId` is the id of a learner's enrolment. */
export const openLesson = (identity: string, courseId?: string) =>
  schoolPages.lesson.open(courseId === undefined ? { identity } : { identity, courseId })
export const openDoneLessons = (id: string) => schoolPages.doneLessons.open({ id })

export const openCourses = () => schoolPages.list.open()
export const openCourseSearch = () => schoolPages.search.open()
export const openCourseCalendar = (communityId: string) => schoolPages.calendar.open({ communityId })
export const openDayOfCourses = (date: string, communityId?: string) =>
  schoolPages.timeline.open(communityId === undefined ? { date } : { date, communityId })
