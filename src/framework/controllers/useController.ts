import { onMounted, onUnmounted, reactive } from 'vue'
import { usePage } from '../navigation/usePage'
import type { BaseController } from './BaseController'
import { register } from './liveControllers'

/**
 * Makes the controller of a page, or of a view on it, with the fields that it starts with. It lives, and hears of
 * what happens in the app, as long as the page or view does.
 */
export function useController<T extends BaseController>(Controller: new () => T, fields?: Partial<T>): T {
  const page = usePage()
  const controller = reactive(Object.assign(new Controller(), { page }, fields)) as T
  const unregister = register(controller)
  const stopWatching = page.onVisibleAgain(() => controller.onPageVisibleAgain())
  controller.onInit()
  onMounted(() => controller.onReady())
  onUnmounted(() => {
    stopWatching()
    unregister()
    controller.onClose()
  })
  return controller
}
