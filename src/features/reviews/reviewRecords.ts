import { authorship } from '@/data/authorship'
import { id, list, real, record, text, whole, type RecordOf } from '@/data/records'

/** One published review of a merchant. */
export const MerchantReview = record({
  userPhoto: text,
  createUserId: id,
  createUserName: text,
  createTime: text,
  score: real,
  content: text,
  photoArr: list(text),
})
export type MerchantReview = RecordOf<typeof MerchantReview>

/** What a review scores. */
export const EvaluationColumnItem = record({ desc: text, key: whole, value: real, weight: real })
export type EvaluationColumnItem = RecordOf<typeof EvaluationColumnItem>

const ReviewTag = record({ id: whole, tag: text })

/** A merchant's department as it is reviewed. */
export const ReviewedMerchant = record({
  ...authorship,
  coverPic: text,
  evaluation: list(EvaluationColumnItem),
  evaluationColumn: list(EvaluationColumnItem),
  evaluationNum: whole,
  tags: list(ReviewTag),
  id: id,
  incomeDeptId: id,
  name: text,
  score: real,
  showPic: text,
})
export type ReviewedMerchant = RecordOf<typeof ReviewedMerchant>

export const ReviewSubmission = record({
  projectId: id,
  incomeDeptId: id,
  /** The number of the reviewed order. */
  itemId: text,
  itemName: text,
  evaluationList: list(EvaluationColumnItem),
  content: text,
  /** The names of the stored pictures, with commas between them. */
  photo: text,
})
export type ReviewSubmission = RecordOf<typeof ReviewSubmission>
