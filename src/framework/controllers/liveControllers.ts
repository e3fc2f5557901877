import { AppEventBus } from '@/net/appEventBus'
import { reportError } from '../reportError'
import type { BaseController } from './BaseController'

type ControllerType<T extends BaseController = BaseController> = new () => T

/** The controllers of all open pages, in the order of their making. */
const controllers = new Set<BaseController>()

/** The types of the live controllers, each once. */
export const controllerTypeRegistry = () =>
  new Set([...controllers].map((controller) => controller.constructor as ControllerType))

/** The live controller of another page, where there is one; the newest, when there are several. */
export const findRegisteredController = <T extends BaseController>(type: ControllerType<T>) =>
  [...controllers].findLast((controller): controller is T => controller instanceof type) ?? null

const loginEvent = (type: ControllerType) => `user_login_event_${type.name}`
const logoutEvent = (type: ControllerType) => `user_logout_event_${type.name}`

/** Tells every live controller that somebody has signed in. */
export const emitLogin = () => controllerTypeRegistry().forEach((type) => AppEventBus.emit(loginEvent(type)))
export const emitLogout = () =>
  controllerTypeRegistry().forEach((type) => AppEventBus.emit(logoutEvent(type)))

/** Makes a controller known and lets it hear of sign-ins and sign-outs, until the returned function is called. */
export function register(controller: BaseController) {
  const type = controller.constructor as ControllerType
  const onLogin = guarded(() => {
    void controller.loadAndMarkCompleted()
    controller.onUserLogin()
  })
  const onLogout = guarded(() => controller.onUserLogout())
  controllers.add(controller)
  AppEventBus.on(loginEvent(type), onLogin)
  AppEventBus.on(logoutEvent(type), onLogout)
  return () => {
    controllers.delete(controller)
    AppEventBus.off(loginEvent(type), onLogin)
    AppEventBus.off(logoutEvent(type), onLogout)
  }
}

/** One controller's fault must not keep the others from hearing. */
const guarded = (handler: () => void) => () => {
  try {
    handler()
  } catch (error) {
    reportError(error)
  }
}
