import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [home, list, signing, statistics, resume, editor] = routes(
  { path: '/volunteerHome', page: () => import('./service/VolunteerHomePage.vue'), guarded: true },
  { path: '/volunteerList', page: () => import('./service/VolunteerListPage.vue'), guarded: true },
  { path: '/volunteerSignin', page: () => import('./signing/VolunteerSigninPage.vue'), guarded: true },
  {
    path: '/volunteerStatistics',
    page: () => import('./statistics/VolunteerStatisticsPage.vue'),
    guarded: true,
  },
  { path: '/volunteerResume', page: () => import('./resume/VolunteerResumePage.vue'), guarded: true },
  {
    path: '/volunteerResumeEdit',
    page: () => import('./resume/VolunteerResumeEditPage.vue'),
    guarded: true,
  },
)
export const volunteerRoutes = [home, list, signing, statistics, resume, editor]

export const openParticipations = () => list.open()
export const openSigning = () => signing.open()
export const openSignStatistics = () => statistics.open()
export const openResume = () => resume.open()

/** Changes the user's résumé. Closed with "ok" once it is saved. */
export const openResumeEditor = (id: string) => editor.open({ id })
/** Where somebody becomes a volunteer, by writing a résumé. */
export const openVolunteerRegistration = (placing?: Placing) => editor.open({}, placing)
