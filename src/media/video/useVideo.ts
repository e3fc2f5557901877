import { onUnmounted, reactive, watch } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { PlayerControlsController } from './PlayerControlsController'

/** A video of the component's own. It stops when another page covers the component's, and goes with it. */
export function useVideo(kind: 'card' | 'page') {
  const page = usePage()
  const video = reactive(new PlayerControlsController(kind)) as PlayerControlsController
  watch(
    () => page.isCovered,
    (isCovered) => isCovered && video.player?.pause(),
  )
  onUnmounted(() => video.close())
  return video
}
