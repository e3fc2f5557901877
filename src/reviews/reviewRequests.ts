import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { MerchantReview, ReviewedMerchant, type ReviewSubmission } from './reviewRecords'

export const fetchReviewedMerchant = (incomeDeptId: string) =>
  apiGet('/v1/quality/project/queryByDeptId', { params: { incomeDeptId }, read: ReviewedMerchant })

export const fetchEvaluationPage = (query: PageQuery) =>
  apiPost('/v1/quality/evaluation/page', { data: query, read: pagedData(MerchantReview) })

export const postReviewSubmission = (review: ReviewSubmission) =>
  apiPost('/v1/quality/evaluation/save', { data: review })
