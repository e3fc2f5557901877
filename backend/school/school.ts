/*
 * Answers the app's requests about courses: browsing, enrolling, refunds, a learner's own courses,
 * those a teacher gives, and checking in. The handlers look up a course or an enrolment and shape
 * it with helpers that several routes share; `school` combines them with the routes for reviews,
 * live lessons and the timetable. A failed lookup or a broken rule throws a `Refusal`, which the
 * server turns into a response with its code and message, so the handlers need no error path of
 * their own.
 */
import { sharedPage } from '../app/webPages.ts'
import { daysFromNow } from '../days.ts'
import type { Feature } from '../feature.ts'
import { askForRefund } from '../orders/order.ts'
import { pageOf, Refusal, signedIn, type Call } from '../routes.ts'
import type { World } from '../world.ts'
import { cardOf, classroom, infoOf, ownLessonOf } from './courseResponses.ts'
import { courseReviewRoutes, courseReviewsOf } from './courseReviews.ts'
import {
  coursesBy,
  enrol,
  enrolmentsOf,
  isTeacherOf,
  lessonsOver,
  noteTeacher,
  orderFor,
  type Enrolment,
} from './enrolments.ts'
import { lessonRoutes } from './lesson.ts'
import { coursesIn, coursesOf, type Course, type Lesson } from './sampleCourses.ts'
import { timetableRoutes } from './timetable.ts'

function findCourse(world: World, id: string) {
  const course = coursesOf(world).find((course) => course.id === id)
  if (!course) throw new Refusal(500, '课程不存在')
  return course
}

/**
 * Searches only the caller's own enrolments, so the id of another user's enrolment is refused like
 * an unknown one.
 */
function findEnrolment(call: Call, id: string) {
  const enrolment = enrolmentsOf(call.world, signedIn(call)).find((enrolment) => enrolment.id === id)
  if (!enrolment) throw new Refusal(500, '您未报名该课程')
  return enrolment
}

/**
 * Compares calendar days in local time, so a lesson that ended this morning still counts as
 * today's.
 */
const isToday = ({ start }: Lesson) => start.toDateString() === new Date().toDateString()
/**
 * A single lesson that isn't over yet keeps the whole course unfinished.
 */
const hasEnded = (course: Course) => lessonsOver(course).length === course.lessons.length
/**
 * Takes at least one attended lesson and no earlier review of the course by the same user.
 */
const mayReview = ({ world, user }: Call, { course, attended }: Enrolment) =>
  attended.size > 0 && !courseReviewsOf(world, course.id).some(({ userId }) => userId === user?.userId)

/**
 * Returns a function, so that a list can be mapped with the call already bound.
 */
const enrolmentResponse = (call: Call) => (enrolment: Enrolment) => {
  // The id goes out twice: with an "o" in front at the top level, and unchanged in `courseInfo`,
  // where it comes after the card's fields and wins over them. `findEnrolment` compares with the
  // unchanged form.
  const { id, course, attended } = enrolment
  return {
    id: `o${id}`,
    courseId: course.id,
    courseInfo: { ...cardOf(course), id, courseId: course.id },
    lessonCount: course.lessons.length,
    finishLessonCount: attended.size,
    currentDayHasCourse: course.lessons.some(isToday),
    allowComment: mayReview(call, enrolment),
  }
}

const checkInLesson = ({
  courseLessonInfo: { title, timeFormat, sort },
}: ReturnType<typeof ownLessonOf>) => ({
  lessonName: title,
  lessonDate: timeFormat,
  sequence: sort,
})

export const school: Feature = {
  routes: {
    ...courseReviewRoutes,
    ...lessonRoutes,
    ...timetableRoutes,
    'POST /v2/course/index': ({
      world,
      body: { globalCategoryId = '', keyword = '', communityId = '' },
    }) => ({
      courseList: coursesIn(world, communityId)
        .filter(({ category }) => !globalCategoryId || category === globalCategoryId)
        .filter(({ title }) => title.includes(keyword))
        .map(cardOf),
    }),
    'GET /v2/course/info': (call) => infoOf(call, findCourse(call.world, call.query.id)),
    'POST /v2/course/order/createOrder': (call) => enrol(call, findCourse(call.world, call.body.courseId)),
    'POST /v2/course/order/userRefund': (call) => {
      const { course } = findEnrolment(call, call.body.id)
      // A course that has already begun fails here as well, because its first lesson lies before
      // the limit.
      if (course.lessons[0].start < daysFromNow(3)) throw new Refusal(500, '返还费用须在开课三天前申请')
      const order = orderFor(call.world, signedIn(call), course)
      // Only an order with status 2 gets as far as `askForRefund`. The handler returns nothing,
      // which the server sends as null data.
      if (order.status !== 2) throw new Refusal(500, '费用正在返还，请留意到账通知')
      askForRefund(order)
    },
    'GET /v2/course/order/myList': (call) => {
      noteTeacher(call, false)
      const own = enrolmentsOf(call.world, signedIn(call), call.query.communityId)
      return {
        finishList: own.filter(({ course }) => hasEnded(course)).map(enrolmentResponse(call)),
        unFinishList: own.filter(({ course }) => !hasEnded(course)).map(enrolmentResponse(call)),
      }
    },
    'GET /v2/course/order/myInfo': (call) => {
      const enrolment = findEnrolment(call, call.query.id)
      const { course } = enrolment
      return {
        courseTitle: course.title,
        content: course.content.replace(/<[^>]*>/g, ''),
        allowComment: mayReview(call, enrolment),
        courseState: hasEnded(course),
        courseOrderLessonList: course.lessons.map((lesson) => ownLessonOf(call, enrolment, lesson)),
      }
    },
    'GET /v2/course/promoterCourseList': (call) => {
      // Has to precede the filter: courses with `isTaughtByAll` can be taught by users who open
      // their courses as a teacher, and that is noted here. `myList` passes false instead.
      noteTeacher(call, true)
      const taught = coursesOf(call.world).filter((course) => isTeacherOf(call, course))
      return {
        finishList: taught.filter(hasEnded).map(cardOf),
        unFinishList: taught.filter((course) => !hasEnded(course)).map(cardOf),
        currentDayHasLesson: taught.some(({ lessons }) => lessons.some(isToday)),
      }
    },
    'POST /v2/course/promoterCoursePage': ({ world, body }) => {
      // The teacher's id sits in a nested `query`, while `pageOf` gets the body around it.
      const { userId }: { userId: string } = body.query
      return pageOf(coursesBy(world, userId).map(cardOf), body)
    },
    'POST /v2/course/order/scanOnCourse': (call) => {
      // Despite the field's name, this is matched with the `id` that `ownLessonOf` gives a lesson,
      // not with a course.
      const entry: string = call.body.courseId
      const user = signedIn(call)
      for (const enrolment of enrolmentsOf(call.world, user)) {
        const { course, attended } = enrolment
        const lessons = course.lessons.map((lesson) => ownLessonOf(call, enrolment, lesson))
        const next = lessons.find(({ id }) => id === entry)
        // The lesson can belong to any of the user's courses, so the search goes on to the next
        // enrolment. If none has it, the request is refused after the loop.
        if (!next) continue
        // `attended` holds the ids of the course's lessons, as `sign` adds them. So
        // `courseLessonId` has to match here, not the `id` used above.
        const done = lessons.filter(({ courseLessonId }) => attended.has(courseLessonId))
        return {
          orderNo: orderFor(call.world, user, course).orderNo,
          subOrderId: entry,
          nextLesson: { ...checkInLesson(next), coursePromoterInfo: next.coursePromoterInfo },
          completeLessons: done.map(checkInLesson),
        }
      }
      throw new Refusal(500, '课时不存在')
    },
    'GET /web/course': ({ world, query }) => {
      const { id, title, time, price, content } = findCourse(world, query.id)
      // A price of "0.0" becomes the number 0 and shows as 免费, while "199.00" shows as ￥199.00.
      const facts = { 时间: time, 地点: classroom, 价格: Number(price) ? `￥${price}` : '免费' }
      return sharedPage(title, facts, content, `/schoolDetail?id=${id}`)
    },
    'POST /v2/courseLesson/list': (call) => {
      const courseId: string = call.body.courseId
      const enrolment = enrolmentsOf(call.world, signedIn(call)).find(({ course }) => course.id === courseId)
      // Without an enrolment the result is undefined, so the app gets null data instead of a
      // refusal.
      return enrolment?.course.lessons
        .filter(({ id }) => enrolment.attended.has(id))
        .map((lesson) => ownLessonOf(call, enrolment, lesson).courseLessonInfo)
    },
  },
  links: {
    我的课程: '/mySchool',
    学习地图: '/mySchoolCourse?id=504',
    远方的课: '/mySchoolQuickAttendClass?courseId=505',
  },
}
