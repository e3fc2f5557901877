/*
 * Ties the paths of the maintenance pages to their components and offers functions that open them,
 * so callers pass ids and kinds rather than paths. Kinds go through one helper that turns them
 * into text for the link. For a pending task, its type decides which of three pages opens.
 */
import { routes } from '@/framework/navigation/routes'
import type { PendingOrder } from './pendingOrders'
import { MaintenanceType } from './taskKinds'

/**
 * Names and routes are matched by position alone, so both lists must keep the same order. With the
 * last two names swapped, `openPlan` would open the list of plans.
 */
const [home, overdue, workOrder, workResult, flow, repair, asset, patrol, point, correction, plans, plan] =
  routes(
    { path: '/maintenanceHome', page: () => import('./home/MaintenanceHomePage.vue') },
    { path: '/maintenanceTaskList', page: () => import('./overdue/TaskListPage.vue') },
    { path: '/maintenanceWorkOrderDetail', page: () => import('./orders/detail/WorkOrderDetailPage.vue') },
    { path: '/maintenanceWorkOrderSubmit', page: () => import('./orders/result/WorkOrderSubmitPage.vue') },
    { path: '/maintenanceWorkFlow', page: () => import('./flow/WorkFlowPage.vue') },
    {
      path: '/maintenanceWorkOrderCreate',
      // Imported inside a function, as for the other pages, so the page's code is loaded only when
      // that function is called.
      page: () => import('./orders/report/WorkOrderCreatePage.vue'),
      guarded: true,
    },
    { path: '/maintenanceAssetList', page: () => import('./assets/MaintenanceAssetListPage.vue') },
    { path: '/maintenancePatrolDetail', page: () => import('./patrol/PatrolDetailPage.vue') },
    { path: '/maintenancePatrolResult', page: () => import('./patrol/PatrolResultPage.vue') },
    { path: '/maintenancePatrolCorrect', page: () => import('./patrol/PatrolCorrectPage.vue') },
    { path: '/maintenancePlanList', page: () => import('./plans/PlanListPage.vue') },
    { path: '/maintenancePlanDetail', page: () => import('./plans/PlanDetailPage.vue') },
  )
export const maintenanceRoutes = [
  home,
  overdue,
  workOrder,
  workResult,
  flow,
  repair,
  asset,
  patrol,
  point,
  correction,
  plans,
  plan,
]

type Kind = MaintenanceType | null
/** As links have it too. */
const typeOf = (kind: number | null) => String(kind ?? '')

export const openMaintenance = () => home.open()

/** Overdue tasks of one kind, or of all. */
export const openOverdueTasks = (kind: Kind = null) => overdue.open({ type: typeOf(kind) })

/** Where a worker hands in what was done. */
export const openWorkResult = (id: string, kind: Kind) => workResult.open({ id, type: typeOf(kind) })

/** Who has done what with a task. */
export const openTaskFlow = (id: string, kind: Kind) => flow.open({ id, type: typeOf(kind) })

/** Where something broken is reported. */
export const openRepairReport = (assetCode: string) => repair.open({ assetCode })

/**
 * Reached through `openPendingOrder`, which picks it by the type of the task.
 */
const openPatrol = (id: string) => patrol.open({ id })

/** A point of a patrol by its number, which is the code of the asset there. */
export const openPatrolPoint = (assetCode: string, taskId: string) => point.open({ assetCode, taskId })

const openRectification = (id: string) => correction.open({ id })

export const openPlans = (kind: Kind) => plans.open({ type: typeOf(kind) })

export const openPlan = (id: string, kind: Kind) => plan.open({ id, type: typeOf(kind) })

/** Opens what a task is about. */
export function openPendingOrder({ type, pendingOrderNum }: Pick<PendingOrder, 'type' | 'pendingOrderNum'>) {
  // The number can be missing, but the openers below take a string.
  const id = pendingOrderNum ?? ''
  if (type === MaintenanceType.patrol) return openPatrol(id)
  if (type === MaintenanceType.correct) return openRectification(id)
  // Patrols and corrections have returned by now. The remaining types, and null, share this page,
  // so it also gets the type.
  return workOrder.open({ id, type: typeOf(type) })
}
