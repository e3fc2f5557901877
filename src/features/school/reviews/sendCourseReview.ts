import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { sendOnce } from '@/framework/sendOnce'
import { fetchCourseReviewPage, saveCourseReview } from '../courseReviews'

/** Reviews a course once, however often it is tried. */
export const sendCourseReview = (courseId: string, content: string) =>
  sendOnce<unknown>({
    thing: `review of course ${courseId}`,
    content,
    send: () => saveCourseReview(courseId, content),
    look: async () => {
      const query = { courseId, userId: getStoredUserId() }
      const { list } = await fetchCourseReviewPage({ currentPage: 1, numPerPage: 10, query })
      return list.map((own) => ({
        content: own.content,
        createTime: own.createTime,
        says: `${quoted(own.content)}刚才已经发布`,
      }))
    },
  })
