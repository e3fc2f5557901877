import { pages } from '../navigation/pageStack'
import { reportError } from '../reportError'
import type { BaseController } from './BaseController'

/** The controllers of all open pages, in the order of their making. */
const controllers = new Set<BaseController>()

/** Makes a controller known, until the returned function is called. */
export function register(controller: BaseController) {
  controllers.add(controller)
  return () => void controllers.delete(controller)
}

/** The live controller of another page, where there is one; the newest, when there are several. */
export const findRegisteredController = <T extends BaseController>(type: new () => T) =>
  [...controllers].findLast((controller): controller is T => controller instanceof type) ?? null

/** One controller's fault must not keep the others from hearing. */
const tellAll = (tell: (controller: BaseController) => void) =>
  [...controllers].forEach((controller) => {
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

export const tellOfLogout = () => tellAll((controller) => controller.onUserLogout())

/**
 * Loads the page that the user sees again, if a change elsewhere has left it behind; for a change that comes to
 * light late, when nobody is about to return to a page.
 */
export const reloadIfVisible = () =>
  tellAll((controller) => controller.page === pages.current && controller.reloadIfStale())
