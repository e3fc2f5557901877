import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [home] = routes({ path: '/maintenanceHome', page: comingPage })
export const maintenanceRoutes = [home]

export const openMaintenance = () => home.open()
