import type { Placing } from '@/framework/navigation/pageStack'
import { apiGet } from '@/net/apiClient'
import { isPublicWelfare, type Activity } from '@/shared/activities/activityRecords'
import { openVolunteerRegistration } from '@/features/volunteers/routes'
import { openSignUp } from './routes'

const fetchIsVolunteer = () =>
  apiGet('/v1/volunteer/isVolunteer', { read: (isVolunteer) => isVolunteer === true })

export async function signUp(activity: Pick<Activity, 'id' | 'businessType'>, placing?: Placing) {
  const canSignUp = !isPublicWelfare(activity) || (await fetchIsVolunteer())
  void (canSignUp ? openSignUp(activity.id, placing) : openVolunteerRegistration(placing))
}
