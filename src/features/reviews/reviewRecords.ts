import { id, lenient, list, real, record, text, whole, type RecordOf } from '@/data/records'

/** One published review of a merchant. */
export const MerchantReview = record({
  userPhoto: text,
  createUserId: lenient(id),
  createUserName: text,
  createTime: text,
  score: real,
  content: text,
  photoArr: list(text),
})
export type MerchantReview = RecordOf<typeof MerchantReview>

const ReviewTag = record({ id: whole, tag: text })

/** A merchant's department with what others think of it. */
export const ReviewedMerchant = record({
  id,
  tags: list(ReviewTag),
  score: lenient(real),
  evaluation: list(record({ desc: lenient(text), value: lenient(real) })),
})

/** What a review scores. */
const EvaluationColumnItem = record({ desc: text, key: whole, value: real, weight: real })
export type EvaluationColumnItem = RecordOf<typeof EvaluationColumnItem>

/** A merchant's department as the user reviews it. */
export const ReviewProject = record({
  id,
  incomeDeptId: id,
  name: text,
  evaluationColumn: list(EvaluationColumnItem),
})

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
