import { expect, test } from 'vitest'
import { Activity } from '@/shared/activities/activityRecords'
import { signUpState } from './signUpState'

const open = { createUserId: 'n1', soldNum: 3, sumPeoples: 5, maxPeople: -1, currentPeoples: 0, state: 2 }

test.each([
  [{}, '立即报名', true],
  [{ createUserId: 'me', soldNum: 5 }, '您无法报名自己的活动', false],
  [{ soldNum: 5 }, '报名人数已满', false],
  [{ soldNum: null, sumPeoples: null }, '报名人数已满', false],
  [{ maxPeople: 2, currentPeoples: 2 }, '您当前可报名人数已达上限', false],
  [{ maxPeople: null }, '您当前可报名人数已达上限', false],
  [{ maxPeople: 2, currentPeoples: 1 }, '立即报名', true],
  [{ state: 8, showState: '已结束' }, '活动已结束', false],
  [{ state: null }, '活动', false],
])('for %o labels the button "%s"', (fields, text, isOpen) => {
  expect(signUpState(Activity.make({ ...open, ...fields }), 'me')).toEqual({ text, isOpen })
})

test('doesn’t take a guest for the creator of an activity without one', () => {
  expect(signUpState(Activity.make({ ...open, createUserId: null }), '').isOpen).toBe(true)
  expect(signUpState(Activity.make({ ...open, createUserId: '' }), '').isOpen).toBe(true)
})
