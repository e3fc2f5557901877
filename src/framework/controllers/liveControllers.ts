import { reportError } from '../reportError'
import type { BaseController } from './BaseController'
import { onDataChanged } from './dataChanged'

/** Controllers in order of creation, with a function that returns whether their tab is shown. */
const controllers = new Map<BaseController, () => boolean>()

/** Returns a function that unregisters the controller. */
export function register(controller: BaseController, isShown = () => true) {
  controllers.set(controller, isShown)
  return () => void controllers.delete(controller)
}

/** Excludes pages that are closing. */
export const openControllers = () => [...controllers.keys()].filter(({ page }) => page.isOpen)

/** Calls the function for each controller, even if it throws for one of them. */
const forEachOpen = (callback: (controller: BaseController) => void) =>
  openControllers().forEach((controller) => {
    try {
      callback(controller)
    } catch (error) {
      reportError(error)
    }
  })

/** Reloads all open pages. */
export const notifyLogin = () =>
  forEachOpen((controller) => {
    void controller.loadAndMarkCompleted()
    controller.onUserLogin()
  })

/** Aborts all requests and reloads the pages that guests may see. */
export const notifyLogout = () =>
  forEachOpen((controller) => {
    controller.abortRequests()
    controller.onUserLogout()
    const { page } = controller
    if (page.isOpen && !page.view.guarded) void controller.loadAndMarkCompleted()
  })

/** Reloads visible pages whose data has changed or whose first load failed. */
export const reloadVisible = () =>
  forEachOpen((controller) => {
    const isVisible = !controller.page.isCovered && controllers.get(controller)!()
    if (isVisible) controller.reloadIfStale()
  })

onDataChanged(reloadVisible)
