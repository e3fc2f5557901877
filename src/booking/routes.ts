import { withDecimal } from '@/data/amounts'
import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'
import type { ZoneInfo } from '@/shared/zoneInfo'
import type { ZoneSession } from './detail/zoneSessions'

const [list, detail, form, terms, negotiation, takeover, decision] = routes(
  { path: '/zoneList', page: () => import('./list/ZoneListPage.vue') },
  { path: '/zoneDetail', page: () => import('./detail/ZoneDetailPage.vue') },
  {
    path: '/zoneForm',
    page: () => import('./order/ZoneFormPage.vue'),
    fromApp: ['zoneName', 'zonePrice', 'session'],
  },
  { path: '/zoneTerms', page: () => import('./order/ZoneTermsPage.vue') },
  { path: '/zoneDiscuss', page: comingPage },
  { path: '/zoneDiscussResultBuyer', page: comingPage },
  { path: '/zoneDiscussResultSeller', page: comingPage },
)
export const bookingRoutes = [list, detail, form, terms, negotiation, takeover, decision]

export const venuePath = detail.path

export const openVenues = () => list.open()
export const openVenue = (zoneId: string | null) => detail.open({ zoneId })

export const openBookingForm = (
  { zoneId, name, price }: Pick<ZoneInfo, 'zoneId' | 'name' | 'price'>,
  date: string,
  sessions: ZoneSession[],
) =>
  form.open({
    zoneId,
    zoneName: name ?? '',
    zonePrice: withDecimal(price ?? 0),
    date,
    session: JSON.stringify(sessions),
  })

export const openTerms = () => terms.open()

/** Booked hours that a user would like to take over. */
export type BookedSession = Record<'zoneId' | 'sessionId' | 'dailyId' | 'bookedDailyId' | 'date', string>
export const openNegotiation = (session: BookedSession) => negotiation.open(session)
