import { reportError } from '../reportError'
import type { BaseController } from './BaseController'
import { onDataChanged } from './dataChanged'

/** In order of creation, with a function that returns whether the controller's tab is shown. */
const controllers = new Map<BaseController, () => boolean>()

export function register(controller: BaseController, isShown = () => true) {
  controllers.set(controller, isShown)
  return () => void controllers.delete(controller)
}

export const openControllers = () => [...controllers.keys()].filter(({ page }) => page.isOpen)

const forEachOpen = (callback: (controller: BaseController) => void) =>
  openControllers().forEach((controller) => {
    try {
      callback(controller)
    } catch (error) {
      reportError(error)
    }
  })

export const notifyLogin = () =>
  forEachOpen((controller) => {
    void controller.loadAndMarkCompleted()
    controller.onUserLogin()
  })

export const notifyLogout = () =>
  forEachOpen((controller) => {
    controller.abortRequests()
    controller.onUserLogout()
    const { page } = controller
    if (page.isOpen && !page.view.guarded) void controller.loadAndMarkCompleted()
  })

export const forEachVisible = (callback: (controller: BaseController) => void) =>
  forEachOpen((controller) => {
    const isVisible = !controller.page.isCovered && controllers.get(controller)!()
    if (isVisible) callback(controller)
  })

export const reloadVisible = () => forEachVisible((controller) => controller.reloadIfStale())

onDataChanged(reloadVisible)
