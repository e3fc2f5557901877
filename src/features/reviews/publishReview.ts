import { isSameJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { markReviewsChanged } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { storedNames } from '@/media/upload/storedNames'
import type { EvaluationColumnItem, ReviewSubmission } from './reviewRecords'
import { fetchEvaluationPage, postReviewSubmission } from './reviewRequests'

/** The weighted average, which is all that the server returns of a review's scores. */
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

export const publishReview = (review: ReviewSubmission) =>
  sendUnlessThere<unknown>(['review', review], {
    send: () => postReviewSubmission(review),
    async find(isNew) {
      const content = contentOf(averageOf(review.evaluationList), review.content, review.photo)
      const query = { incomeDeptId: review.incomeDeptId, tagId: null }
      const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
      return list.find(
        ({ createUserId, createTime, ...own }) =>
          createUserId === getStoredUserId() &&
          isNew(createTime) &&
          isSameJson(contentOf(own.score, own.content, own.photoArr.join()), content),
      )
    },
  }).finally(markReviewsChanged)
