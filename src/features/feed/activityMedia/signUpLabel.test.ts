import { expect, test } from 'vitest'
import { Activity } from '@/shared/activities/activityRecords'
import { signUpLabel } from './signUpLabel'

const open = { createUserId: 'n1', soldNum: 3, sumPeoples: 5, maxPeople: -1, currentPeoples: 0, state: 2 }

test.each([
  [{}, '立即报名'],
  [{ createUserId: 'me' }, '您无法报名自己的活动'],
  [{ createUserId: 'me', soldNum: 5 }, '报名人数已满'],
  [{ soldNum: 10, sumPeoples: 10, maxPeople: 50, currentPeoples: 10 }, '报名人数已满'],
  [{ soldNum: null, sumPeoples: null, maxPeople: null, currentPeoples: null }, '报名人数已达上限'],
  [{ maxPeople: 20, currentPeoples: 20 }, '报名人数已达上限'],
  [{ maxPeople: 20, currentPeoples: 20, state: 8, showState: '已结束' }, '活动已结束'],
  [{ state: null }, '活动'],
])('labels the button of %o "%s"', (fields, label) => {
  expect(signUpLabel(Activity.make({ ...open, ...fields }), 'me')).toBe(label)
})

test('lets a guest sign up for an activity without an organiser', () => {
  expect(signUpLabel(Activity.make({ ...open, createUserId: '' }), '')).toBe('立即报名')
})
