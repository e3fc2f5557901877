import { expect, test } from 'vitest'
import { hoursOf, missingLearners, phaseOf } from './lessonPhase'
import { LessonSignLists, QuickLesson } from './lessonRecords'

const hours = { startTimeStamp: 1000, endTimeStamp: 2000 }

test.each<[string, boolean, Partial<QuickLesson>, ReturnType<typeof phaseOf>, boolean]>([
  ['a teacher arrives', false, { lessonState: 1 }, 'waiting', false],
  ['a teacher may begin', false, { lessonState: 2 }, 'waiting', false],
  ['a teacher knows no state', false, {}, 'waiting', false],
  ['a teacher teaches', false, { lessonState: 3, ...hours }, 'inProgress', true],
  [
    'a teacher may end',
    false,
    { lessonState: 3, startTimeStamp: 1000, endTimeStamp: 0 },
    'inProgress',
    false,
  ],
  ['a teacher has ended', false, { lessonState: 4, ...hours }, 'finished', false],
  ['a teacher has cancelled', false, { lessonState: -1, ...hours }, 'finished', false],
  ['a learner arrives', true, { lessonState: 0, startTimeStamp: 0 }, 'waiting', false],
  ['a learner is late', true, { lessonState: 1, ...hours }, 'inProgress', false],
  ['a learner learns', true, { lessonState: 3, lessonTipsType: 0, ...hours }, 'inProgress', true],
  ['a learner knows no state', true, hours, 'inProgress', true],
  ['a learner has finished', true, { lessonState: 4, lessonTipsType: 1, ...hours }, 'finished', false],
])('%s', (_, isLearner, fields, phase, runs) => {
  const lesson = QuickLesson.make(fields)
  expect(phaseOf(lesson, isLearner)).toBe(phase)
  expect(hoursOf(lesson, isLearner)).toEqual(runs ? { start: 1000, end: 2000 } : null)
})

test.each([
  ['3/5', 2],
  ['5/5', null],
  ['4', null],
  ['0/0', 0],
  ['', 0],
  [null, 0],
])('counts for the learners "%s" that %s are missing', (userNum, missing) => {
  expect(missingLearners(LessonSignLists.make({ userNum }))).toBe(missing)
})
