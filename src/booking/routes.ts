import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [list, detail] = routes(
  { path: '/zoneList', page: () => import('./list/ZoneListPage.vue') },
  { path: '/zoneDetail', page: comingPage },
)
export const bookingRoutes = [list, detail]

export const openVenues = () => list.open()
export const openVenue = (zoneId: string | null) => detail.open({ zoneId })
