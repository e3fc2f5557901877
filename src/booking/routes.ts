import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [detail] = routes({ path: '/zoneDetail', page: comingPage })
export const bookingRoutes = [detail]

/** A venue on a day, as "2026-12-31". */
export const openVenue = (zoneId: string | null, date: string) => detail.open({ zoneId, date })
