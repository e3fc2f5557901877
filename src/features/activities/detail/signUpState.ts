import type { Activity } from '@/shared/activities/activityRecords'

type Counts = Pick<
  Activity,
  'createUserId' | 'soldNum' | 'sumPeoples' | 'maxPeople' | 'currentPeoples' | 'state' | 'showState'
>

/** Not open yet, cancelled, or over. */
const closedStates: (number | null)[] = [null, 1, 8, 9]

export function signUpState(activity: Counts, userId: string) {
  const { createUserId, soldNum, sumPeoples, maxPeople, currentPeoples, state, showState } = activity
  const refusal = (text: string) => ({ text, isOpen: false })
  if (userId && createUserId === userId) return refusal('您无法报名自己的活动')
  if ((soldNum ?? 0) >= (sumPeoples ?? 0)) return refusal('报名人数已满')
  if ((maxPeople ?? 0) >= 0 && (maxPeople ?? 0) <= (currentPeoples ?? 0))
    return refusal('您当前可报名人数已达上限')
  if (closedStates.includes(state)) return refusal(`活动${showState ?? ''}`)
  return { text: '立即报名', isOpen: true }
}
