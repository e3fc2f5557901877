import { comingPage } from '@/framework/navigation/comingPage'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'

const [registration] = routes({ path: '/volunteerResumeEdit', page: comingPage, guarded: true })
export const volunteerRoutes: RouteRow[] = [
  registration,
  { path: '/volunteerHome', page: comingPage, guarded: true },
  { path: '/volunteerList', page: comingPage, guarded: true },
  { path: '/volunteerSignin', page: comingPage, guarded: true },
  { path: '/volunteerStatistics', page: comingPage, guarded: true },
  { path: '/volunteerResume', page: comingPage, guarded: true },
]

/** Where somebody becomes a volunteer. */
export const openVolunteerRegistration = (placing?: Placing) => registration.open({}, placing)
