import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

export const volunteerPages = routes({
  home: { path: '/volunteerHome', page: () => import('./service/VolunteerHomePage.vue'), guarded: true },
  list: { path: '/volunteerList', page: () => import('./service/VolunteerListPage.vue'), guarded: true },
  signing: {
    path: '/volunteerSignin',
    page: () => import('./signing/VolunteerSigninPage.vue'),
    guarded: true,
  },
  statistics: {
    path: '/volunteerStatistics',
    page: () => import('./statistics/VolunteerStatisticsPage.vue'),
    guarded: true,
  },
  resume: { path: '/volunteerResume', page: () => import('./resume/VolunteerResumePage.vue'), guarded: true },
  editor: {
    path: '/volunteerResumeEdit',
    page: () => import('./resume/VolunteerResumeEditPage.vue'),
    guarded: true,
  },
})

export const openParticipations = () => volunteerPages.list.open()
export const openSigning = () => volunteerPages.signing.open()
export const openSignStatistics = () => volunteerPages.statistics.open()
export const openResume = () => volunteerPages.resume.open()

/** Changes the user's résumé. Closed with "ok" once it is saved. */
export const openResumeEditor = (id: string) => volunteerPages.editor.open({ id })
/** Where somebody becomes a volunteer, by writing a résumé. */
export const openVolunteerRegistration = (placing?: Placing) => volunteerPages.editor.open({}, placing)
