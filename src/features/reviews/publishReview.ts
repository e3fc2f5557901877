import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { markReviewsChanged } from '@/framework/controllers/dataChanged'
import { storedNames } from '@/media/upload/storedNames'
import { sendOnce } from '@/framework/sendOnce'
import type { EvaluationColumnItem, ReviewSubmission } from './reviewRecords'
import { fetchEvaluationPage, postReviewSubmission } from './reviewRequests'

/** Of all that was scored; the server tells only that of a review. */
function averageOf(columns: EvaluationColumnItem[]) {
  const scored = columns.filter(({ value }) => value !== null)
  const weights = scored.map(({ weight }) => weight ?? 1)
  const sum = scored.reduce((sum, { value }, index) => sum + value! * weights[index], 0)
  return scored.length ? sum / weights.reduce((sum, weight) => sum + weight) : null
}

const contentOf = (score: number | null, content: string | null, photos: string | null) => [
  score && Math.round(score * 10),
  content ?? '',
  storedNames(photos),
]

/** Publishes a review of a merchant, or of an order there, once however often it is tried. */
export const publishReview = (review: ReviewSubmission) =>
  sendOnce<unknown>({
    thing: `review of ${review.incomeDeptId} ${review.itemId}`,
    content: contentOf(averageOf(review.evaluationList), review.content, review.photo),
    send: () => postReviewSubmission(review),
    look: async () => {
      const query = { incomeDeptId: review.incomeDeptId, tagId: null }
      const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
      return list
        .filter(({ createUserId }) => createUserId === getStoredUserId())
        .map(({ score, content, photoArr, createTime }) => ({
          content: contentOf(score, content, photoArr.join()),
          createTime,
          says: `${quoted(content || '没有文字的评价')}刚才已经发布`,
        }))
    },
  }).finally(markReviewsChanged)
