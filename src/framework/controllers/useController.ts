import { onMounted, onUnmounted, reactive } from 'vue'
import { usePage } from '../navigation/usePage'
import type { BaseController } from './BaseController'
import { register } from './liveControllers'

/** Makes the controller of a page. It lives, and hears of what happens in the app, as long as the page does. */
export function useController<T extends BaseController>(Controller: new () => T): T {
  const page = usePage()
  const controller = reactive(Object.assign(new Controller(), { page })) as T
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
