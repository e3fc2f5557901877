import type { JsonMap } from '@/data/json'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import type { ZoneSession } from './detail/zoneSessions'

export const bookingPages = routes({
  list: { path: '/zoneList', page: () => import('./list/ZoneListPage.vue') },
  detail: { path: '/zoneDetail', page: () => import('./detail/ZoneDetailPage.vue') },
  form: {
    path: '/zoneForm',
    page: () => import('./order/ZoneFormPage.vue'),
    fromApp: ['zoneName', 'zonePrice', 'session'],
  },
  terms: { path: '/zoneTerms', page: () => import('./order/ZoneTermsPage.vue') },
  negotiation: { path: '/zoneDiscuss', page: () => import('./negotiation/ZoneDiscussPage.vue') },
  takeover: {
    path: '/zoneDiscussResultBuyer',
    page: () => import('./negotiation/ZoneDiscussResultBuyerPage.vue'),
  },
  decision: {
    path: '/zoneDiscussResultSeller',
    page: () => import('./negotiation/ZoneDiscussResultSellerPage.vue'),
  },
})

export const venuePath = bookingPages.detail.path

export const openVenues = () => bookingPages.list.open()
type KnownVenue = { zoneId: string | null; img?: string | null; name?: string | null; date?: string }
/** Opens on `date`, if the venue has hours on that day. */
export const openVenue = ({ zoneId, date, img: picture, name: title }: KnownVenue, placing?: Placing) =>
  bookingPages.detail.open({ zoneId, date }, { ...placing, preview: { picture, title } })

type BookedVenue = Record<'zoneId' | 'zoneName' | 'zonePrice', string>
export const openBookingForm = (venue: BookedVenue, date: string, sessions: ZoneSession[]) =>
  bookingPages.form.open({ ...venue, date, session: JSON.stringify(sessions) })

export const openTerms = () => bookingPages.terms.open()

type BookedSession = Record<'zoneId' | 'sessionId' | 'dailyId' | 'bookedDailyId' | 'date', string>
export const openNegotiation = (session: BookedSession) => bookingPages.negotiation.open(session)

export const openTakeover = (session: JsonMap, placing: Placing) =>
  bookingPages.takeover.open(session, placing)
