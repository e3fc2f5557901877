import { id, lenient, list, real, record, text, whole, type RecordOf } from '@/data/records'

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

export const ReviewedMerchant = record({
  id,
  tags: list(ReviewTag),
  score: lenient(real),
  evaluation: list(record({ desc: lenient(text), value: lenient(real) })),
})

/** One score of a review, such as the taste. */
const EvaluationColumnItem = record({ desc: text, key: whole, value: real, weight: real })
export type EvaluationColumnItem = RecordOf<typeof EvaluationColumnItem>

export const ReviewProject = record({
  id,
  incomeDeptId: id,
  name: text,
  evaluationColumn: list(EvaluationColumnItem),
})

export const ReviewSubmission = record({
  projectId: id,
  incomeDeptId: id,
  /** Number of the reviewed order. */
  itemId: text,
  itemName: text,
  evaluationList: list(EvaluationColumnItem),
  content: text,
  /** Names of the uploaded pictures, separated by commas. */
  photo: text,
})
export type ReviewSubmission = RecordOf<typeof ReviewSubmission>
