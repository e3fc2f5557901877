import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [detail, own] = routes(
  { path: '/schoolDetail', page: comingPage },
  { path: '/mySchool', page: comingPage, guarded: true },
)
export const schoolRoutes = [detail, own]

export const openSchool = (id: string | null) => detail.open({ id })

/** "0": as one who learns, "1": as a lecturer. */
export const openMySchool = (identity: string) => own.open({ identity })
