import { id, lenient, lenientList, real, record, text, truth, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { LocationFix } from '@/platform/location'

export const QuickLesson = record({
  /** The user can sign in, or start or end the lesson. */
  clickNext: lenient(truth),
  courseId: lenient(id),
  courseName: lenient(text),
  id: lenient(id),
  imgUrl: lenientList(text),
  latitude: lenient(real),
  lessonState: lenient(whole),
  lessonStateName: lenient(text),
  lessonTips: lenient(text),
  lessonTipsType: lenient(whole),
  longitude: lenient(real),
  /** In metres. */
  radius: lenient(whole),
  startDate: lenient(text),
  times: lenient(whole),
  secretKey: lenient(text),
  startTimeStamp: lenient(whole),
  endTimeStamp: lenient(whole),
  lessonTime: lenient(text),
})
export type QuickLesson = RecordOf<typeof QuickLesson>

export const SignRecord = record({
  createUserId: lenient(id),
  createUserName: lenient(text),
  /** 0: present. */
  state: lenient(whole),
  userAvatar: lenient(text),
})
export type SignRecord = RecordOf<typeof SignRecord>

export const LessonSignLists = record({
  initiatorNum: lenient(text),
  initiators: lenientList(SignRecord),
  /** Such as "3/5". */
  userNum: lenient(text),
  users: lenientList(SignRecord),
})
export type LessonSignLists = RecordOf<typeof LessonSignLists>

interface Viewer {
  /** Id of the learner's enrolment, or null for the next lesson. */
  courseId: string | null
  isLearner: boolean
}

export const fetchQuickLesson = (held: QuickLesson | null, { courseId, isLearner }: Viewer) =>
  apiPost('/v2/courseLesson/quickCourse', {
    data: { id: held?.id ?? null, courseId, isPromoter: !isLearner },
    secretKey: held?.secretKey,
    read: QuickLesson,
  })

const subjectOf = ({ courseId, id }: QuickLesson) => ({
  projectId: courseId ?? '',
  itemId: id ?? '',
  bizType: 80,
})

export const fetchLessonSignLists = (lesson: QuickLesson) =>
  apiPost('/v2/userSign/unionUserSign', {
    data: { ...subjectOf(lesson), signType: 0 },
    secretKey: lesson.secretKey,
    read: (json) => LessonSignLists.fromJson(json ?? {}),
  })

const CoursePoint = record({ point: lenient(whole) })

export const fetchCoursePoint = ({ courseId, id, secretKey }: QuickLesson) => {
  const data = { courseId, courseLessonId: id }
  const read = (json: unknown) => CoursePoint.fromJson(json ?? {}).point ?? 0
  return apiPost('/v2/course/order/obtainCoursePoint', { data, secretKey, read })
}

export const postLessonSign = (lesson: QuickLesson, position: LocationFix | null) =>
  apiPost('/v2/userSign/sign', {
    data: {
      signType: 0,
      ...subjectOf(lesson),
      remark: '',
      address: position?.poiRegion?.name ?? position?.address ?? null,
      longitude: position?.longitude === undefined ? null : String(position.longitude),
      latitude: position?.latitude === undefined ? null : String(position.latitude),
      inRange: true,
    },
    secretKey: lesson.secretKey,
  })
