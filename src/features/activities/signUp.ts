import type { Placing } from '@/framework/navigation/pageStack'
import { apiGet } from '@/net/apiClient'
import { isPublicWelfare, type Activity } from '@/shared/activities/activityRecords'
import { openVolunteerRegistration } from '@/features/volunteers/routes'
import { openSignUp } from './routes'

const fetchIsVolunteer = () =>
  apiGet('/v1/volunteer/isVolunteer', { read: (isVolunteer) => isVolunteer === true })

/** Opens the checkout, or the volunteer registration if the activity requires it first. */
export async function signUp(activity: Pick<Activity, 'id' | 'businessType'>, placing?: Placing) {
  const isWelcome = !isPublicWelfare(activity) || (await fetchIsVolunteer())
  void (isWelcome ? openSignUp(activity.id, placing) : openVolunteerRegistration(placing))
}
