/*
 * Registers the maintenance pages under their paths and offers functions that open them. A page's
 * component is imported only when its `page` function is called. The opening functions pass ids
 * and codes as parameters and the kind of task as text made by `typeOf`, which the plan
 * controllers read back with `parseMaintenanceType`. A parameter must therefore be renamed here
 * and in the page that reads it together.
 */
import { routes } from '@/framework/navigation/routes'
import type { PendingOrder } from './pendingOrders'
import { MaintenanceType } from './taskKinds'

export const maintenancePages = routes({
  home: { path: '/maintenanceHome', page: () => import('./home/MaintenanceHomePage.vue') },
  overdue: { path: '/maintenanceTaskList', page: () => import('./overdue/TaskListPage.vue') },
  workOrder: {
    path: '/maintenanceWorkOrderDetail',
    page: () => import('./orders/detail/WorkOrderDetailPage.vue'),
  },
  workResult: {
    path: '/maintenanceWorkOrderSubmit',
    page: () => import('./orders/result/WorkOrderSubmitPage.vue'),
  },
  flow: { path: '/maintenanceWorkFlow', page: () => import('./flow/WorkFlowPage.vue') },
  repair: {
    path: '/maintenanceWorkOrderCreate',
    page: () => import('./orders/report/WorkOrderCreatePage.vue'),
    guarded: true,
  },
  asset: { path: '/maintenanceAssetList', page: () => import('./assets/MaintenanceAssetListPage.vue') },
  patrol: { path: '/maintenancePatrolDetail', page: () => import('./patrol/PatrolDetailPage.vue') },
  point: { path: '/maintenancePatrolResult', page: () => import('./patrol/PatrolResultPage.vue') },
  correction: { path: '/maintenancePatrolCorrect', page: () => import('./patrol/PatrolCorrectPage.vue') },
  plans: { path: '/maintenancePlanList', page: () => import('./plans/PlanListPage.vue') },
  plan: { path: '/maintenancePlanDetail', page: () => import('./plans/PlanDetailPage.vue') },
})

type Kind = MaintenanceType | null
/**
 * Null becomes an empty text, which `parseMaintenanceType` reads back as null. The operator has to
 * be `??`, because `||` would also turn kind 0, a patrol, into an empty text.
 */
const typeOf = (kind: number | null) => String(kind ?? '')

export const openMaintenance = () => maintenancePages.home.open()

export const openOverdueTasks = (kind: Kind = null) => maintenancePages.overdue.open({ type: typeOf(kind) })

export const openWorkResult = (id: string, kind: Kind) =>
  maintenancePages.workResult.open({ id, type: typeOf(kind) })

export const openTaskFlow = (id: string, kind: Kind) => maintenancePages.flow.open({ id, type: typeOf(kind) })

export const openRepairReport = (assetCode: string) => maintenancePages.repair.open({ assetCode })

const openPatrol = (id: string) => maintenancePages.patrol.open({ id })

/** A point's number is the code of its asset. */
export const openPatrolPoint = (assetCode: string, taskId: string) =>
  maintenancePages.point.open({ assetCode, taskId })

const openRectification = (id: string) => maintenancePages.correction.open({ id })

export const openPlans = (kind: Kind) => maintenancePages.plans.open({ type: typeOf(kind) })

export const openPlan = (id: string, kind: Kind) => maintenancePages.plan.open({ id, type: typeOf(kind) })

/**
 * Opens the page that suits the type, with `pendingOrderNum` as the id there. Patrols and
 * corrections have pages of their own; repairs, upkeep and orders with a null or unknown type
 * share the work order page, which also gets the type. For example, type 3 with the number `12`
 * opens `/maintenanceWorkOrderDetail` with the id `12` and the type `3`.
 */
export function openPendingOrder({ type, pendingOrderNum }: Pick<PendingOrder, 'type' | 'pendingOrderNum'>) {
  const id = pendingOrderNum ?? ''
  if (type === MaintenanceType.patrol) return openPatrol(id)
  if (type === MaintenanceType.correct) return openRectification(id)
  return maintenancePages.workOrder.open({ id, type: typeOf(type) })
}
