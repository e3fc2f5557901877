import { apiGet, apiPost, type Reader } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { MerchantReview, ReviewedMerchant, type ReviewSubmission } from './reviewRecords'

export const fetchReviewedMerchant = (
  incomeDeptId: string,
  read: Reader<ReviewedMerchant> = ReviewedMerchant,
) => apiGet('/v1/quality/project/queryByDeptId', { params: { incomeDeptId }, read })

export const fetchEvaluationPage = (query: PageQuery) =>
  apiPost('/v1/quality/evaluation/page', { data: query, read: pagedData(MerchantReview) })

export const postReviewSubmission = (review: ReviewSubmission) =>
  apiPost('/v1/quality/evaluation/save', { data: review })
