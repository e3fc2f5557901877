import { getStoredUserId } from '@/data/storedKeys'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchCourseReviewPage, saveCourseReview } from '../courseReviews'

export const sendCourseReview = (courseId: string, content: string) =>
  sendUnlessThere<unknown>(['course review', courseId, content], {
    send: () => saveCourseReview(courseId, content),
    async find(isNew) {
      const query = { courseId, userId: getStoredUserId() }
      const { list } = await fetchCourseReviewPage({ currentPage: 1, numPerPage: 10, query })
      return list.find((own) => own.content === content && isNew(own.createTime))
    },
  })
