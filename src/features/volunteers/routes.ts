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

/** Resolves to "ok" once the résumé has been saved. */
export const openResumeEditor = (id: string) => volunteerPages.editor.open({ id })
/** Users become volunteers by writing a résumé. */
export const openVolunteerRegistration = (placing?: Placing) => volunteerPages.editor.open({}, placing)
