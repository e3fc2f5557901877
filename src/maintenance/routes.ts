import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'

const [home] = routes({ path: '/maintenanceHome', page: comingPage })
export const maintenanceRoutes: RouteRow[] = [
  home,
  { path: '/maintenanceWorkOrderDetail', page: comingPage },
  { path: '/maintenanceWorkOrderSubmit', page: comingPage },
  { path: '/maintenanceWorkFlow', page: comingPage },
  { path: '/maintenanceTaskList', page: comingPage },
  { path: '/maintenancePatrolDetail', page: comingPage },
  { path: '/maintenancePatrolResult', page: comingPage },
  { path: '/maintenancePatrolCorrect', page: comingPage },
  { path: '/maintenanceWorkOrderCreate', page: comingPage, guarded: true },
  { path: '/maintenanceAssetList', page: comingPage },
  { path: '/maintenancePlanList', page: comingPage },
  { path: '/maintenancePlanDetail', page: comingPage },
]

export const openMaintenance = () => home.open()
