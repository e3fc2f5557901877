/*
 * Joins the routes of the maintenance modules into one feature with its own base path, and adds an
 * entry code for each asset in `assets` plus some sample links.
 */
import type { Feature } from '../feature.ts'
import type { Routes } from '../routes.ts'
import { assets } from './assets.ts'
import { patrolRoutes } from './patrolRoutes.ts'
import { planRoutes } from './plans.ts'
import { repairRoutes } from './repairs.ts'
import { staffRoutes } from './staff.ts'
import { taskLogRoutes } from './taskLog.ts'
import { taskRoutes } from './tasks.ts'
import { upkeepRoutes } from './upkeep.ts'

/**
 * If two modules used the same route name, the later spread would win.
 */
const routes: Routes = {
  ...staffRoutes,
  ...taskRoutes,
  ...taskLogRoutes,
  ...repairRoutes,
  ...upkeepRoutes,
  ...patrolRoutes,
  ...planRoutes,
}

/** The maintenance service has its own base path: "/api/maintenance/v2/…" instead of "/api/v2/…". */
const withBasePath = (routes: Routes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([name, handler]) => [name.replace(' /', ' /maintenance/'), handler]),
  )

/**
 * The modules name their routes without the base path: `POST /v2/asset/fault/type/list` is
 * registered as `POST /maintenance/v2/asset/fault/type/list`.
 */
export const maintenance: Feature = {
  routes: withBasePath(routes),
  codes: Object.fromEntries(
    assets.map(({ assetName, assetCode }) => [assetName, `/maintenanceAssetList?assetCode=${assetCode}`]),
  ),
  links: {
    物业维护: '/maintenanceHome',
    巡检一部电梯: '/maintenancePatrolResult?assetCode=LIFT03&taskId=P1',
    报修一部电梯: '/maintenanceWorkOrderCreate?assetCode=LIFT03',
  },
}
