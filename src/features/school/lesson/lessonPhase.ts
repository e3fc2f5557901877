import { parseInteger } from '@/data/parsing'
import type { LessonSignLists, QuickLesson } from './lessonRecords'

type LessonPhase = 'waiting' | 'inProgress' | 'finished'

/** For a learner, the phase depends on their own sign-in. */
export function phaseOf(lesson: QuickLesson, isLearner: boolean): LessonPhase {
  const { lessonState, lessonTipsType, startTimeStamp } = lesson
  if (isLearner) {
    if (!startTimeStamp || startTimeStamp < 0) return 'waiting'
    return lessonTipsType === 1 ? 'finished' : 'inProgress'
  }
  if (lessonState === 3) return 'inProgress'
  return lessonState === 4 || lessonState === -1 ? 'finished' : 'waiting'
}

export const isOpenToJoin = ({ lessonState }: QuickLesson) => lessonState === 0 || lessonState === 1

/** In ms. */
export function hoursOf(lesson: QuickLesson, isLearner: boolean) {
  const { startTimeStamp: start, endTimeStamp: end } = lesson
  const isIn = phaseOf(lesson, isLearner) === 'inProgress' && !isOpenToJoin(lesson)
  return isIn && start && start > 0 && end && end > 0 ? { start, end } : null
}

/** Null if all are present, 0 for a lesson without learners. */
export function missingLearners({ userNum }: LessonSignLists) {
  const [ready, total] = [0, -1].map((place) => parseInteger(userNum?.split('/').at(place) ?? '') ?? 0)
  return total < 1 || ready < total ? total - ready : null
}
