/*
 * Builds what the client sees of courses, lessons and teachers. The card of a course is the base
 * that its full page extends, and lessons come in two forms: as part of a course, and as part of a
 * learner's own enrolment. State, progress and times are worked out on each call from the course
 * and the clock. Most of it only reads, but infoOf can also add the user to the group of the
 * course.
 */
import { peopleOf, relationTo, type User } from '../account/people.ts'
import { fanCountOf, postsBy } from '../account/profiles.ts'
import { clock, shortDay } from '../days.ts'
import type { Call } from '../routes.ts'
import { coursesBy, enrolmentsOf, joinGroup, isTeacherOf, lessonsOver, type Enrolment } from './enrolments.ts'
import { coursesOf, type Course, type Lesson } from './sampleCourses.ts'

/**
 * The ids "1" to "3" are strings, as cardOf compares them strictly with a course's category.
 */
export const courseCategories = ['艺术', '运动', '生活'].map((name, index) => ({
  id: String(index + 1),
  name,
}))

export const classroom = '澄川里邻里中心 203 教室'

/**
 * An ended course is reported as ended even if places are left. Ended and full share state 8 and
 * differ by name only. A course without lessons would count as ended, as 0 equals 0.
 */
function stateOf(course: Course) {
  if (lessonsOver(course).length === course.lessons.length) return { state: 8, stateName: '已结课' }
  return course.left ? { state: 1, stateName: '报名中' } : { state: 8, stateName: '已满员' }
}

/**
 * consultCount comes from the title's length, so it stays the same between requests: 5 characters
 * give 125.
 */
export const cardOf = (course: Course) => ({
  id: course.id,
  title: course.title,
  img: `/api/picture/750x360-course${course.id}`,
  globalCategoryId: course.category,
  categoryName: courseCategories.find(({ id }) => id === course.category)?.name,
  courseFormatTime: course.time,
  consultCount: course.title.length ** 3,
  lessonCount: course.lessons.length,
  finishLessonCount: lessonsOver(course).length,
  price: course.price,
  minPeople: 6,
  people: course.places,
  joinNumber: course.places - course.left,
  ...stateOf(course),
})

/**
 * The result follows the order of the world's courses, not that of ids, and unknown ids are
 * dropped.
 */
export const linkedCourses = ({ world }: Call, ids: string[]) =>
  coursesOf(world)
    .filter(({ id }) => ids.includes(id))
    .map(cardOf)

/**
 * A caller who is trying out teaching is shown as the teacher in place of the course's own.
 * Otherwise course.teacher must be the id of an existing person.
 */
function teacherOf(call: Call, course: Course) {
  const isCaller = isTeacherOf(call, course)
  const { userId, nickName, avatarUrl }: User = isCaller
    ? call.user!
    : peopleOf(call.world).get(course.teacher)!
  return {
    id: `t${userId}`,
    userId,
    name: nickName,
    avatar: avatarUrl,
    desc: `/api/picture/teacher-${course.id}`,
    relation: isCaller ? 0 : relationTo(call, { userId } as User),
    pub: postsBy(call, { userId }).length,
    courseCount: coursesBy(call.world, userId).length,
    fans: fanCountOf(call, { userId, nickName }),
  }
}

const timesOf = ({ start, end }: Lesson) => ({
  startTime: start.toLocaleString('sv'),
  endTime: end.toLocaleString('sv'),
  timeFormat: `${shortDay(start)} ${clock(start)}-${clock(end)}`,
})

/**
 * Here isCheck marks the next lesson that isn't over: with two over, the one at index 2. This
 * needs lessons in order of time. Once all are over the index is past the end, and none is marked.
 */
export const lessonOf = (call: Call, course: Course, lesson: Lesson) => ({
  courseLessonId: Number(lesson.id),
  courseId: Number(course.id),
  title: lesson.title,
  coursePromoterInfo: teacherOf(call, course),
  isCheck: lesson === course.lessons[lessonsOver(course).length] ? 1 : 0,
  isPay: enrolmentsOf(call.world, call.user).some((enrolment) => enrolment.course === course),
  ...timesOf(lesson),
})

/**
 * Unlike in lessonOf, isCheck tells whether the learner attended, and the ids stay strings.
 */
export const ownLessonOf = (call: Call, { course, attended }: Enrolment, lesson: Lesson) => ({
  id: `9${lesson.id}`,
  courseId: course.id,
  courseLessonId: lesson.id,
  isCheck: attended.has(lesson.id) ? 1 : 0,
  isOverdue: lesson.end.getTime() < Date.now() ? 1 : 0,
  courseLessonInfo: {
    id: lesson.id,
    title: lesson.title,
    sort: course.lessons.indexOf(lesson) + 1,
    ...timesOf(lesson),
  },
  coursePromoterInfo: teacherOf(call, course),
})

export function infoOf(call: Call, course: Course) {
  const { world, user } = call
  const enrolment = enrolmentsOf(world, user).find((enrolment) => enrolment.course === course)
  const isTeacher = isTeacherOf(call, course)
  // Either condition implies a signed-in user, as a guest has no enrolments and teaches nothing.
  // That is why user! holds below.
  const hasGroup = course.groupId && (enrolment || isTeacher)
  // Joining changes nothing for somebody who is already a member.
  const group = hasGroup ? joinGroup(world, course, user!) : null
  return {
    ...cardOf(course),
    content: course.content,
    notice: course.notice,
    bannerUrl: ['', '-2', '-3'].map((part) => `/api/picture/1125x750-course${course.id}${part}`),
    contentImageUrl: course.pictures,
    lessonList: course.lessons.map((lesson) => lessonOf(call, course, lesson)),
    coursePromoterInfoList: [teacherOf(call, course)],
    zoneName: classroom,
    courseRole: isTeacher,
    joined: !!enrolment,
    learnId: enrolment?.id ?? null,
    shareUrl: `/api/web/course?id=${course.id}`,
    shareImg: `/api/picture/750x360-course${course.id}`,
    imGroupChat: group && { groupId: group.groupId, name: group.name },
  }
}
