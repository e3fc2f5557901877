import { comingPage } from '@/framework/navigation/comingPage'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [registration] = routes({ path: '/volunteerResumeEdit', page: comingPage, guarded: true })
export const volunteerRoutes = [registration]

/** Where somebody becomes a volunteer. */
export const openVolunteerRegistration = (placing?: Placing) => registration.open({}, placing)
