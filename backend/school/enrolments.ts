/*
 * Keeps who learns and who teaches which course, and ties enrolments to orders and chat groups.
 * enrol reserves a place through placeOrder; the payment then adds the enrolment and the group
 * membership, and the order's returns undo them on a refund. Known users start with the common
 * courses, with paid orders to match. Enrolments are compared by course object, so courses must
 * come from the same world.
 */
import { findOrAdd, isKnown, type User } from '../account/people.ts'
import { createGroup, removeMembers } from '../chat/groupChanges.ts'
import { groupsOf, memberOf } from '../chat/groups.ts'
import { newOrder, payOrder } from '../orders/order.ts'
import { ordersOf, shareOrder } from '../orders/orders.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { take } from '../orders/takes.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { coursesOf, type Course } from './sampleCourses.ts'

const orderType = 15

export interface Enrolment {
  id: string
  course: Course
  attended: Set<string>
}

/** Id of a learner's enrolment. */
export const recordIdOf = ({ id }: Course) => String(500 + Number(id))

const enrolmentIn = (course: Course): Enrolment => ({
  id: recordIdOf(course),
  course,
  attended: new Set(),
})

const isOver = ({ end }: { end: Date }) => end.getTime() < Date.now()
export const lessonsOver = ({ lessons }: Course) => lessons.filter(isOver)

/**
 * Marks every lesson that is over as attended except the second: with three over, the first and
 * the third.
 */
const commonEnrolmentIn = (course: Course): Enrolment => ({
  ...enrolmentIn(course),
  attended: new Set(
    lessonsOver(course)
      .filter((_, index) => index !== 1)
      .map(({ id }) => id),
  ),
})

const detailsOf = ({ id, title }: Course) => ({ courseId: id, title })

/**
 * Returns a function for an order's returns, to be run later. It empties and refills the array in
 * place, because enrol and ofUser hold on to that same array; a new one would leave them with the
 * old enrolments.
 */
const leave = (world: World, userId: string, course: Course) => () => {
  const own = ofUser(world, userId)
  own.splice(0, own.length, ...own.filter((enrolment) => enrolment.course !== course))
  const group = groupsOf(world).get(course.groupId ?? '')
  if (group) removeMembers(world, group, userId, [userId])
}

/**
 * Makes a paid order without placeOrder, so no payment deadline is set. The enrolment itself comes
 * from ofUser, hence no onPaid.
 */
function addOrder(world: World, userId: string, course: Course) {
  const amount = Number(course.price)
  const order = newOrder({
    type: orderType,
    totalAmount: amount,
    payAmount: amount,
    details: detailsOf(course),
    returns: [leave(world, userId, course), () => void course.left++],
  })
  payOrder(order)
  // Set after payment to replace the time of creation with one in the past.
  order.createTime = '2026-11-20 10:00:00'
  shareOrder(world, findOrAdd(world, userId), order)
}

/**
 * The first look at a user's enrolments also creates their orders. leave is only prepared in
 * addOrder, not run: running it would ask for this list while it is still being made. Teachers
 * aren't enrolled in their own courses.
 */
const ofUser = eachInWorld((userId, world) => {
  if (!isKnown(userId)) return []
  const common = coursesOf(world).filter(({ isCommon, teacher }) => isCommon && teacher !== userId)
  common.forEach((course) => addOrder(world, userId, course))
  return common.map(commonEnrolmentIn)
})

/**
 * The caller must know that an order exists, as the result is typed as never undefined. New orders
 * are put first, so after enrolling again the latest one is found.
 */
export const orderFor = (world: World, user: User, { id }: Course) =>
  ordersOf(world, user).find(({ type, details }) => type === orderType && details.courseId === id)!

/**
 * Returns a filtered copy, empty for a guest; changes to it don't reach the stored list.
 */
export const enrolmentsOf = (world: World, user: User | null, communityId?: string) =>
  (user ? ofUser(world, user.userId) : []).filter(
    ({ course }) => !communityId || course.communityId === communityId,
  )

/** Users who last opened their courses as a teacher. They can try out teaching. */
const teachersOf = inWorld(() => new Set<string>())
export const noteTeacher = (call: Call, isTeacher: boolean) =>
  void teachersOf(call.world)[isTeacher ? 'add' : 'delete'](signedIn(call).userId)
export const isTeacherOf = ({ world, user }: Call, { teacher, isTaughtByAll }: Course) =>
  !!user && (teacher === user.userId || (isTaughtByAll && teachersOf(world).has(user.userId)))

/** Without the courses that everybody can try to teach. */
export const coursesBy = (world: World, userId: string) =>
  coursesOf(world).filter(({ teacher }) => teacher === userId)

/**
 * Creates the group on first need and stores its id on the course, so later calls find the same
 * one.
 */
function groupOf(world: World, course: Course) {
  const { title: name, teacher, groupId = '' } = course
  const group =
    groupsOf(world).get(groupId) ??
    createGroup(world, teacher, { name: `${name} 学习小组`, introduction: '', isPublic: false })
  group.businessType = 1
  course.groupId = group.groupId
  return group
}

export function joinGroup(world: World, course: Course, { userId }: User) {
  const group = groupOf(world, course)
  if (!memberOf(group, userId)) group.members.push({ account: userId, role: 'Member' })
  return group
}

export function enrol(call: Call, course: Course) {
  const { world } = call
  const user = signedIn(call)
  const own = ofUser(world, user.userId)
  if (own.some((enrolment) => enrolment.course === course)) throw new Refusal(500, '您已报名该课程')
  const order = placeOrder(call, {
    type: orderType,
    totalAmount: Number(course.price),
    details: detailsOf(course),
    takes: [take(course, 'left', 1, '报名人数已满')],
    // Until payment the order holds only the place, so closing it unpaid gives back just that.
    // From here on a refund must end the enrolment too, hence the added return. For a free course
    // this runs before placeOrder returns.
    onPaid({ returns }) {
      own.unshift(enrolmentIn(course))
      joinGroup(world, course, user)
      returns.push(leave(world, user.userId, course))
    },
  })
  // Creates the group if need be, so that the reply can name it before the learner has paid.
  return { ...orderResponse(order), imGroupId: groupOf(world, course).groupId }
}
