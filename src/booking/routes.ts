/*
 * Declares the pages around booking a venue, and the functions that open them with typed
 * arguments, so that callers needn't know paths or parameter names. Each page's component is
 * imported on demand.
 */
import type { JsonMap } from '@/data/json'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import type { ZoneSession } from './detail/zoneSessions'

/**
 * The names bind by position, so a route put in the middle needs its name at the same place. The
 * sixth, `/zoneDiscussResultBuyer`, is `takeover`, and the seventh, `/zoneDiscussResultSeller`, is
 * `decision`.
 */
const [list, detail, form, terms, negotiation, takeover, decision] = routes(
  { path: '/zoneList', page: () => import('./list/ZoneListPage.vue') },
  { path: '/zoneDetail', page: () => import('./detail/ZoneDetailPage.vue') },
  {
    path: '/zoneForm',
    page: () => import('./order/ZoneFormPage.vue'),
    fromApp: ['zoneName', 'zonePrice', 'session'],
  },
  { path: '/zoneTerms', page: () => import('./order/ZoneTermsPage.vue') },
  { path: '/zoneDiscuss', page: () => import('./negotiation/ZoneDiscussPage.vue') },
  {
    path: '/zoneDiscussResultBuyer',
    page: () => import('./negotiation/ZoneDiscussResultBuyerPage.vue'),
  },
  {
    path: '/zoneDiscussResultSeller',
    page: () => import('./negotiation/ZoneDiscussResultSellerPage.vue'),
  },
)
export const bookingRoutes = [list, detail, form, terms, negotiation, takeover, decision]

export const venuePath = detail.path

export const openVenues = () => list.open()
export const openVenue = (zoneId: string | null, placing?: Placing) => detail.open({ zoneId }, placing)

type BookedVenue = Record<'zoneId' | 'zoneName' | 'zonePrice', string>
/**
 * The sessions travel as JSON text under the key `session`, which the form's route lists in
 * `fromApp` along with `zoneName` and `zonePrice`. Renaming one of them here means renaming it
 * there too.
 */
export const openBookingForm = (venue: BookedVenue, date: string, sessions: ZoneSession[]) =>
  form.open({ ...venue, date, session: JSON.stringify(sessions) })

export const openTerms = () => terms.open()

/** Booked hours that a user would like to take over. */
type BookedSession = Record<'zoneId' | 'sessionId' | 'dailyId' | 'bookedDailyId' | 'date', string>
export const openNegotiation = (session: BookedSession) => negotiation.open(session)

/** Where the hours are entered that its holder gives away. */
export const openTakeover = (session: JsonMap, placing: Placing) => takeover.open(session, placing)
