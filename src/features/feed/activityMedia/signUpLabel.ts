import type { Activity } from '@/shared/activities/activityRecords'

export const openLabel = '立即报名'

/** Not open yet, cancelled or over. */
const closedStates: (number | null)[] = [null, 1, 8, 9]

export function signUpLabel(activity: Activity, userId: string) {
  const { createUserId, soldNum, sumPeoples, maxPeople, currentPeoples, state, showState } = activity
  const most = maxPeople ?? 0
  if (closedStates.includes(state)) return `活动${showState ?? ''}`
  if (most >= 0 && most - (currentPeoples ?? 0) < 1) return '报名人数已达上限'
  if ((soldNum ?? 0) >= (sumPeoples ?? 0)) return '报名人数已满'
  return userId && createUserId === userId ? '您无法报名自己的活动' : openLabel
}
