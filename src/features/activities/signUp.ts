import type { PageRoute } from '@/framework/navigation/pageRoute'
import { apiGet } from '@/net/apiClient'
import { isPublicWelfare, type Activity } from '@/shared/activities/activityRecords'
import { openVolunteerRegistration } from '@/features/volunteers/routes'
import { openSignUp } from './routes'

const fetchIsVolunteer = () =>
  apiGet('/v1/volunteer/isVolunteer', { read: (isVolunteer) => isVolunteer === true })

export async function signUp(activity: Pick<Activity, 'id' | 'businessType'>, page: PageRoute) {
  const canSignUp = !isPublicWelfare(activity) || (await fetchIsVolunteer())
  // The user has left the page, or opened another one above it.
  if (page.isCovered) return
  void (canSignUp ? openSignUp(activity.id, { above: page }) : openVolunteerRegistration({ above: page }))
}
