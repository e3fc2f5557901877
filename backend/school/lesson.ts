/*
 * Runs two live lessons in each world and tells their members who is there. Opening a lesson puts
 * the user among the teachers or the learners; signing then adds them to `present`, and further
 * signs by a teacher start the lesson and, once its time is up, end it. `stateFor` turns this
 * shared state into what one user can do next, and `signLists` turns it into the attendance that
 * `push` sends under the lesson's secret key. Those present can collect points, and `rewarded`
 * limits the payment to one for each user.
 */
import { neighbours, peopleOf } from '../account/people.ts'
import { movePoints } from '../points/points.ts'
import { signedIn, type Call, type Routes } from '../routes.ts'
import { inWorld, type World } from '../world.ts'
import { cardOf, lessonOf as timetableOf } from './courseResponses.ts'
import { enrolmentsOf, recordIdOf } from './enrolments.ts'
import { coursesOf, type Course } from './sampleCourses.ts'

const length = 2 * 60_000
const reward = 10

/** Browsers report the real position, so this allows a sign-in from anywhere. */
const anywhere = { latitude: '22.5431', longitude: '114.0579', radius: 30_000_000 }
/**
 * Both places only go out with the response to `quickCourse`; nothing here compares a position
 * with them.
 */
const farAway = { latitude: '39.9087', longitude: '116.3975', radius: 100 }

/** Shared by all users. Takes two minutes, and can start again when a teacher opens it after its end. */
class LiveLesson {
  readonly teachers = new Set<string>()
  readonly learners = new Set(neighbours.slice(0, 5).map(({ userId }) => userId))
  present = new Set<string>()
  readonly rewarded = new Set<string>()
  /** 0: not started. */
  start = 0
  isOver = false
  /** Differs for each lesson, also after a reset. */
  readonly secretKey: string
  readonly course: Course
  readonly place: typeof anywhere

  constructor(course: Course, place: typeof anywhere) {
    this.course = course
    this.place = place
    this.secretKey = `lesson${course.id}-${Date.now()}`
    this.prepare()
  }

  /**
   * Leaves `teachers`, `learners` and `rewarded` as they are. The first three learners count as
   * present from the outset, so with five learners and no other sign-in the list shows 3/5.
   */
  prepare() {
    Object.assign(this, { start: 0, isOver: false })
    this.present = new Set([...this.learners].slice(0, 3))
  }

  /**
   * With the dates of the samples, course 4 has its fifth lesson today and gives the id 405, while
   * course 5 has none today and falls back on 501.
   */
  get lesson() {
    const { lessons } = this.course
    return lessons.find(({ start }) => start.toDateString() === new Date().toDateString()) ?? lessons[0]
  }

  /**
   * Also true while `start` is 0, so callers have to check `start` first.
   */
  get isTimeUp() {
    return Date.now() >= this.start + length
  }

  /** Returns whether the user is new in this role. */
  join(userId: string, teaches: boolean) {
    // Joining one set leaves the other, so nobody has both roles. `present` isn't touched: whoever
    // changes the role stays signed in.
    const [joined, left] = teaches ? [this.teachers, this.learners] : [this.learners, this.teachers]
    const isNew = !joined.has(userId)
    joined.add(userId)
    left.delete(userId)
    return isNew
  }
}

const lessonsOf = inWorld((world) => {
  const [near, far] = ['4', '5'].map((id) => coursesOf(world).find((course) => course.id === id)!)
  return [new LiveLesson(near, anywhere), new LiveLesson(far, farAway)]
})

const find = (world: World, lessonId: string) =>
  lessonsOf(world).find(({ lesson }) => lesson.id === lessonId) ?? lessonsOf(world)[0]
const findToday = (world: World, recordId: string) =>
  lessonsOf(world).find(({ course }) => recordIdOf(course) === recordId) ?? lessonsOf(world)[0]

/**
 * The order of the checks matters: over, not signed in, not started, then running. `endTimeStamp`
 * stays 0 until the start.
 */
function stateFor({ start, isOver, isTimeUp, present }: LiveLesson, userId: string, teaches: boolean) {
  const isThere = present.has(userId)
  const hours = { startTimeStamp: start, endTimeStamp: start && start + length }
  const slide = (lessonState: number, lessonStateName: string) => ({
    ...hours,
    lessonState,
    lessonStateName,
    clickNext: true,
  })
  if (isOver) {
    const tips = teaches ? {} : { lessonTipsType: 1, lessonTips: '本次课程已完成' }
    return { ...hours, ...tips, lessonState: 4, lessonStateName: '本次课程已结束' }
  }
  if (teaches) {
    if (!isThere) return slide(1, '滑动签到')
    if (!start) return slide(2, '滑动开始授课')
    // Past the end time the teacher gets the slide that ends the lesson; before that there is
    // nothing to slide.
    return isTimeUp ? { ...slide(3, '滑动结束授课'), endTimeStamp: 0 } : { ...hours, lessonState: 3 }
  }
  if (!isThere)
    return { ...slide(start ? 1 : 0, '滑动签到'), lessonTipsType: 0, lessonTips: '到教室后请签到' }
  return start
    ? { ...hours, lessonState: 3 }
    : { ...hours, lessonState: 0, lessonStateName: '已签到，等待老师开课' }
}

function signLists(world: World, { teachers, learners, present }: LiveLesson) {
  const seats = (userIds: Set<string>) =>
    [...userIds].map((userId) => {
      // Each id has to be in `peopleOf`, since a missing person would fail right here.
      const { nickName, avatarUrl } = peopleOf(world).get(userId)!
      const state = present.has(userId) ? 0 : 1
      return { createUserId: userId, createUserName: nickName, userAvatar: avatarUrl, state }
    })
  const count = (userIds: Set<string>) =>
    `${[...userIds].filter((userId) => present.has(userId)).length}/${userIds.size}`
  return {
    initiatorNum: count(teachers),
    initiators: seats(teachers),
    userNum: count(learners),
    users: seats(learners),
  }
}

const push = (world: World, live: LiveLesson) =>
  world.sockets.push(
    { secretKey: live.secretKey },
    { module: 'COURSE', target: 'courseLessonSing', data: signLists(world, live) },
  )

/**
 * One route serves three steps of a teacher: the first call signs in, the next starts the clock,
 * and one after the two minutes ends the lesson. A teacher's call in between changes nothing but
 * still sends the lists. A learner's second call ends without a message.
 */
function sign(call: Call) {
  const { world, body } = call
  const user = signedIn(call)
  const live = find(world, body.itemId)
  const { present, learners, course, lesson } = live
  if (!present.has(user.userId)) {
    present.add(user.userId)
    // Attendance is credited to the learner's own enrolment. Without one, the learner still counts
    // as present.
    const own = enrolmentsOf(world, user).find((enrolment) => enrolment.course === course)
    if (learners.has(user.userId)) own?.attended.add(lesson.id)
  } else if (learners.has(user.userId)) return
  else if (!live.start) {
    live.start = Date.now()
    // No request arrives when the time runs out, so the lists are sent once more at that moment.
    // `unref` lets the process exit without waiting for the timer.
    setTimeout(push, length, world, live).unref()
  } else if (live.isTimeUp) live.isOver = true
  push(world, live)
}

export const lessonRoutes: Routes = {
  'POST /v2/courseLesson/quickCourse'(call) {
    const { world, body } = call
    const { userId } = signedIn(call)
    // Only the boolean counts; the string "true" would join as a learner.
    const teaches = (body.isPromoter as unknown) === true
    const live = body.id ? find(world, body.id) : findToday(world, body.courseId)
    // Only a teacher who comes through the course, without a lesson id, restarts a finished
    // lesson. This has to precede `stateFor`, or the response would still show the end.
    if (live.isOver && teaches && !body.id) live.prepare()
    // Opening the lesson again in the same role sends no message.
    if (live.join(userId, teaches)) push(world, live)
    const { course, lesson, secretKey, place } = live
    const { img } = cardOf(course)
    const [startDate, lessonTime] = timetableOf(call, course, lesson).timeFormat.split(' ')
    return {
      ...stateFor(live, userId, teaches),
      ...place,
      id: lesson.id,
      secretKey,
      courseId: course.id,
      courseName: course.title,
      imgUrl: [img],
      times: 1,
      startDate,
      lessonTime,
    }
  },
  'POST /v2/userSign/unionUserSign': ({ world, body }) => signLists(world, find(world, body.itemId)),
  'POST /v2/userSign/sign': sign,
  'POST /v2/course/order/obtainCoursePoint'(call) {
    const { userId } = signedIn(call)
    const { present, rewarded } = find(call.world, call.body.courseLessonId)
    if (!present.has(userId)) return { point: 0 }
    // The points move once per user, even if the lesson was started again, because `prepare` keeps
    // `rewarded`. Later calls still answer with 10.
    if (!rewarded.has(userId)) movePoints(call.world, userId, reward, '完成一次课程')
    rewarded.add(userId)
    return { point: reward }
  },
}
