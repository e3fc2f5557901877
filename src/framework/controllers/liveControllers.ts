import { reportError } from '../reportError'
import type { BaseController } from './BaseController'
import { onDataChanged } from './dataChanged'

/** The controllers of all open pages, in the order of their making, with whether their tab is in view. */
const controllers = new Map<BaseController, () => boolean>()

/** Makes a controller known, until the returned function is called. */
export function register(controller: BaseController, isShown = () => true) {
  controllers.set(controller, isShown)
  return () => void controllers.delete(controller)
}

/** Without those of a page that is moving out. */
export const openControllers = () => [...controllers.keys()].filter(({ page }) => page.isOpen)

/** One controller's fault must not keep the others from hearing. */
const tellAll = (tell: (controller: BaseController) => void) =>
  openControllers().forEach((controller) => {
    try {
      tell(controller)
    } catch (error) {
      reportError(error)
    }
  })

/** Every open page loads again for whoever has signed in. */
export const tellOfLogin = () =>
  tellAll((controller) => {
    void controller.loadAndMarkCompleted()
    controller.onUserLogin()
  })

/** Nothing that was asked for the former user is answered any more. Guests may read on where they are allowed to. */
export const tellOfLogout = () =>
  tellAll((controller) => {
    controller.endQuestions()
    controller.onUserLogout()
    const { page } = controller
    if (page.isOpen && !page.view.guarded) void controller.loadAndMarkCompleted()
  })

/** What is in view and has changed elsewhere, or couldn't be loaded, loads again. */
export const reloadInView = () =>
  tellAll((controller) => {
    const isInView = !controller.page.isCovered && controllers.get(controller)!()
    if (isInView) controller.reloadIfStale()
  })

onDataChanged(reloadInView)
