import { onMounted, onUnmounted, reactive, watch } from 'vue'
import { usePage } from '../navigation/usePage'
import type { BaseController } from './BaseController'
import { register } from './liveControllers'
import { useShown } from './useShown'

export function useController<T extends BaseController>(Controller: new () => T, fields?: Partial<T>): T {
  const page = usePage()
  const isShown = useShown()
  const controller = reactive(Object.assign(new Controller(), { page }, fields)) as T
  const unregister = register(controller, isShown)
  const stopWatching = page.onVisibleAgain(() => isShown() && controller.onPageVisibleAgain())
  watch(isShown, (isShown) => isShown && controller.onPageVisibleAgain())
  controller.onInit()
  onMounted(() => controller.onReady())
  onUnmounted(() => {
    stopWatching()
    unregister()
    controller.abortRequests()
    controller.onClose()
  })
  return controller
}
