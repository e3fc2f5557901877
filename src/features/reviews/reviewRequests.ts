import { apiGet, apiPost, type Reader } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { existing } from '@/data/records'
import { MerchantReview, ReviewedMerchant, ReviewProject, type ReviewSubmission } from './reviewRecords'

const fetchProject = <T>(incomeDeptId: string, read: Reader<T>) =>
  apiGet('/v1/quality/project/queryByDeptId', { params: { incomeDeptId }, read })

export const fetchReviewedMerchant = (incomeDeptId: string) => fetchProject(incomeDeptId, ReviewedMerchant)
export const fetchReviewProject = (incomeDeptId: string) =>
  fetchProject(incomeDeptId, existing(ReviewProject))

export const fetchEvaluationPage = (query: PageQuery) =>
  apiPost('/v1/quality/evaluation/page', { data: query, read: pagedData(MerchantReview) })

export const postReviewSubmission = (review: ReviewSubmission) =>
  apiPost('/v1/quality/evaluation/save', { data: review })
