import { amount, lenient, lenientList, readOnly, record, text, whole, type RecordOf } from '@/data/records'

/** A course as posts and course cards show it. */
export const SchoolCourse = record({
  banner: lenient(text),
  bannerUrl: lenientList(text),
  categoryName: lenient(text),
  consultCount: lenient(whole),
  content: lenient(text),
  contentImg: lenient(text),
  contentImgUrl: lenientList(text),
  endTime: lenient(text),
  globalCategoryId: lenient(text),
  id: lenient(text),
  img: lenient(text),
  imgUrl: lenientList(text),
  indexTop: lenient(whole),
  joinNumber: lenient(whole),
  lessonCount: lenient(whole),
  finishLessonCount: lenient(whole),
  minPeople: lenient(whole),
  people: lenient(whole),
  price: lenient(amount),
  shopId: lenient(text),
  sort: lenient(whole),
  startTime: lenient(text),
  state: lenient(whole),
  stateName: lenient(text),
  title: lenient(text),
  courseId: readOnly(lenient(text)),
})
export type SchoolCourse = RecordOf<typeof SchoolCourse>
