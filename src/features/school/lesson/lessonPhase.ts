import { parseIntOrNull } from '@/data/values'
import type { LessonSignLists, QuickLesson } from './lessonRecords'

type LessonPhase = 'waiting' | 'inProgress' | 'finished'

/** How far the lesson has come: for a learner, their own part in it. */
export function phaseOf(lesson: QuickLesson, isLearner: boolean): LessonPhase {
  const { lessonState, lessonTipsType, startTimeStamp } = lesson
  if (isLearner) {
    if (!startTimeStamp || startTimeStamp < 0) return 'waiting'
    return lessonTipsType === 1 ? 'finished' : 'inProgress'
  }
  if (lessonState === 3) return 'inProgress'
  return lessonState === 4 || lessonState === -1 ? 'finished' : 'waiting'
}

/** The lesson is still to be joined, or begun. */
export const isOpenToJoin = ({ lessonState }: QuickLesson) => lessonState === 0 || lessonState === 1

/** From when to when the lesson takes place for somebody who is in it, in milliseconds; null for anybody else. */
export function hoursOf(lesson: QuickLesson, isLearner: boolean) {
  const { startTimeStamp: start, endTimeStamp: end } = lesson
  const isIn = phaseOf(lesson, isLearner) === 'inProgress' && !isOpenToJoin(lesson)
  return isIn && start && start > 0 && end && end > 0 ? { start, end } : null
}

/** How many learners a teacher would begin without; null when all are there. Of none, nobody is missing. */
export function missingLearners({ userNum }: LessonSignLists) {
  const [ready, total] = [0, -1].map((place) => parseIntOrNull(userNum?.split('/').at(place) ?? '') ?? 0)
  return total < 1 || ready < total ? total - ready : null
}
